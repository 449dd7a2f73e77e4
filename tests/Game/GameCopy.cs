namespace Marchwyn.Tests.Game;

using System.Reflection;
using System.Runtime.Loader;

/// <summary>
/// One more whole game in this process, with statics and a world of its own, so that a test can play as several players.
/// The test lets code run in it and gets plain values back: numbers, texts and arrays of them.
/// </summary>
internal sealed class GameCopy : IDisposable
{
    private readonly OwnAssemblies assemblies = new();
    private readonly Module tests;

    public GameCopy() => tests = assemblies.LoadFromAssemblyName(typeof(GameCopy).Assembly.GetName()).ManifestModule;

    public void Run(Action code) => Invoke(code);

    public void Run<T>(Action<T> code, T value) => Invoke(code, value);

    public T Get<T>(Func<T> code) => (T)Invoke(code)!; // what the code returns is a T

    /// <summary>Lets several games go on, as fast as real time, until it has happened.</summary>
    public static void Until(GameCopy[] games, Action advance, Func<bool> condition)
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

    /// <summary>Finds the same piece of code among the copied assemblies and runs it there.</summary>
    private object? Invoke(Delegate code, params object?[] arguments)
    {
        var method = tests.ResolveMethod(code.Method.MetadataToken)!; // the copy has the same methods
        var home = method.DeclaringType!; // the compiler puts lambdas into a class
        if (home.GetFields(BindingFlags.Instance | BindingFlags.Public).Length > 0)
            throw new ArgumentException(
                "this code uses variables of the test, which is another game: make it a static lambda"
            );
        return method.Invoke(
            method.IsStatic ? null : Activator.CreateInstance(home),
            BindingFlags.DoNotWrapExceptions,
            null,
            arguments,
            null
        );
    }

    /// <summary>Loads the game's assemblies anew and shares all others, the server among them: it is one for all games.</summary>
    private sealed class OwnAssemblies() : AssemblyLoadContext("game", isCollectible: true)
    {
        protected override Assembly? Load(AssemblyName name)
        {
            string file = Path.Combine(AppContext.BaseDirectory, $"{name.Name}.dll");
            bool isGame = name.Name!.StartsWith("Marchwyn", StringComparison.Ordinal) && name.Name != "Marchwyn.Server";
            return isGame && File.Exists(file) ? LoadFromAssemblyPath(file) : null;
        }
    }
}
