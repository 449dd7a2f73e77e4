namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;

/// <summary>
/// Runs hooks, routines and event handlers so that an exception is logged and doesn't abort the frame.
/// </summary>
public static class SafeCall
{
    public static void Run(Destroyable owner, Action action) => Run(owner, action, static (_, callback) => callback());

    /// <summary>For hot paths: a static lambda doesn't allocate.</summary>
    public static void Run<T>(T owner, Action<T> action)
        where T : class
    {
        try
        {
            action(owner);
        }
        catch (Exception exception)
        {
            LogException(owner, exception);
        }
    }

    public static void Run<T, TArgument>(T owner, TArgument argument, Action<T, TArgument> action)
        where T : class
    {
        try
        {
            action(owner, argument);
        }
        catch (Exception exception)
        {
            LogException(owner, exception);
        }
    }

    /// <summary>Invokes every handler of an event, even if an earlier one throws.</summary>
    public static void Raise(object owner, Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as Component ?? owner, handler, static (_, invoke) => invoke());
    }

    public static void Raise<T>(object owner, Action<T>? handlers, T argument)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(
                handler.Target as Component ?? owner,
                (handler, argument),
                static (_, state) => state.handler(state.argument)
            );
    }

    /// <summary>Invokes every handler of an event with a custom delegate type.</summary>
    public static void Raise<THandler>(object owner, THandler? handlers, Action<THandler> invoke)
        where THandler : Delegate
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(
                handler.Target as Component ?? owner,
                (handler, invoke),
                static (_, state) => state.invoke(state.handler)
            );
    }

    /// <summary>For frequent events: with the arguments passed through, a static lambda doesn't allocate.</summary>
    public static void Raise<THandler, T>(object owner, THandler? handlers, T arguments, Action<THandler, T> invoke)
        where THandler : Delegate
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(
                handler.Target as Component ?? owner,
                (handler, arguments, invoke),
                static (_, state) => state.invoke(state.handler, state.arguments)
            );
    }

    public static void LogException(object owner, Exception exception) => Log.Error($"{owner}: {exception}");
}
