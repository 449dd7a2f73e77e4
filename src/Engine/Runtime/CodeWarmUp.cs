namespace Marchwyn.Engine.Runtime;

using System.Reflection;
using System.Runtime.CompilerServices;

/// <summary>
/// Compiles the engine's and the game's methods on a background thread, so that the first use of a skill or a screen
/// does not stall its frame for the JIT compiler.
/// </summary>
public static class CodeWarmUp
{
    private const BindingFlags Declared =
        BindingFlags.DeclaredOnly
        | BindingFlags.Instance
        | BindingFlags.Static
        | BindingFlags.Public
        | BindingFlags.NonPublic;

    /// <summary>Call it once a world is open: the game's class initialisers have then run, on the main thread.</summary>
    public static Task Start(World world) =>
        Task.Factory.StartNew(
            () => Compile([typeof(CodeWarmUp).Assembly, .. world.Settings.GameAssemblies]),
            TaskCreationOptions.LongRunning
        );

    private static void Compile(Assembly[] assemblies)
    {
        Thread.CurrentThread.Priority = ThreadPriority.Lowest;
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()))
        foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            if (!method.ContainsGenericParameters && method.GetMethodBody() != null)
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
