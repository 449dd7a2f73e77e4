namespace Marchwyn.Tests.Speed;

using System.Reflection;
using System.Runtime.CompilerServices;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Compiles the engine's and the game's methods, as they are in the program that players get.
/// </summary>
internal static class CodeWarmUp
{
    private const BindingFlags Declared =
        BindingFlags.DeclaredOnly
        | BindingFlags.Instance
        | BindingFlags.Static
        | BindingFlags.Public
        | BindingFlags.NonPublic;

    /// <summary>Call it once a world is open: the game's class initialisers have then run, on the main thread.</summary>
    public static void Run(World world)
    {
        Assembly[] assemblies = [typeof(World).Assembly, .. world.Settings.GameAssemblies];
        foreach (var type in assemblies.SelectMany(static assembly => assembly.GetTypes()))
        foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            if (!method.ContainsGenericParameters && method.GetMethodBody() != null)
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
