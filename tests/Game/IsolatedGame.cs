namespace Marchwyn.Tests.Game;

using System.Reflection;
using System.Runtime.Loader;

/// <summary>
/// A complete game in its own load context, with its own statics and world, so that a test can play as several players.
/// Tests run code in it and get plain values back: numbers, strings and arrays of them.
/// </summary>
internal sealed class IsolatedGame : IDisposable
{
    private readonly GameLoadContext assemblies = new();
    private readonly Module tests;

    public IsolatedGame() =>
        tests = assemblies.LoadFromAssemblyName(typeof(IsolatedGame).Assembly.GetName()).ManifestModule;

    public void Run(Action code) => Invoke(code);

    public void Run<T>(Action<T> code, T value) => Invoke(code, value);

    public T Get<T>(Func<T> code) => (T)Invoke(code)!; // what the code returns is a T

    /// <summary>Advances several games until the condition holds.</summary>
    public static void Until(IsolatedGame[] games, Action advance, Func<bool> condition)
    {
        for (int tries = 0; !condition(); tries++)
        {
            foreach (var game in games)
                game.Run(advance);
            Xunit.Assert.True(tries < 10_000, "it did not happen");
            Thread.Sleep(1);
        }
    }

    public void Dispose() => assemblies.Unload();

    /// <summary>Resolves the delegate's method in the isolated assemblies and invokes it there.</summary>
    private object? Invoke(Delegate code, params object?[] arguments)
    {
        var method = tests.ResolveMethod(code.Method.MetadataToken)!; // the copy has the same methods
        var declaringType = method.DeclaringType!; // the compiler puts lambdas into a class
        if (declaringType.GetFields(BindingFlags.Instance | BindingFlags.Public).Length > 0)
            throw new ArgumentException(
                "this code uses variables of the test, which is another game: make it a static lambda"
            );
        return method.Invoke(
            method.IsStatic ? null : Activator.CreateInstance(declaringType),
            BindingFlags.DoNotWrapExceptions,
            null,
            arguments,
            null
        );
    }

    /// <summary>Loads the game's assemblies again and shares all others, including the server.</summary>
    private sealed class GameLoadContext() : AssemblyLoadContext("game", isCollectible: true)
    {
        protected override Assembly? Load(AssemblyName name)
        {
            string file = Path.Combine(AppContext.BaseDirectory, $"{name.Name}.dll");
            bool isGame = name.Name!.StartsWith("Marchwyn", StringComparison.Ordinal) && name.Name != "Marchwyn.Server";
            return isGame && File.Exists(file) ? LoadFromAssemblyPath(file) : null;
        }
    }
}
