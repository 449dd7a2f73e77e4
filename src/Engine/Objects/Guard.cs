namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;

/// <summary>
/// Runs hooks, routines and event handlers so that an exception is logged and doesn't abort the frame.
/// </summary>
public static class Guard
{
    public static void Run(Thing owner, Action action) => Run(owner, action, static (_, work) => work());

    /// <summary>For hot paths: a static lambda doesn't allocate.</summary>
    public static void Run<T>(T owner, Action<T> action)
        where T : class => Run(owner, action, static (one, work) => work(one));

    public static void Run<T, TWith>(T owner, TWith with, Action<T, TWith> action)
        where T : class
    {
        try
        {
            action(owner, with);
        }
        catch (Exception fault)
        {
            Report(owner, fault);
        }
    }

    /// <summary>Invokes every handler of an event, even if an earlier one throws.</summary>
    public static void Raise(object owner, Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as Component ?? owner, handler, static (_, tell) => tell());
    }

    public static void Raise<T>(object owner, Action<T>? handlers, T told)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as Component ?? owner, (handler, argument: told), static (_, one) => one.handler(one.argument));
    }

    /// <summary>Invokes every handler of an event with a custom delegate type.</summary>
    public static void Raise<THandler>(object owner, THandler? handlers, Action<THandler> tell)
        where THandler : Delegate
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as Component ?? owner, (handler, invoke: tell), static (_, one) => one.invoke(one.handler));
    }

    public static void Report(object owner, Exception fault) => Log.Error($"{owner}: {fault}");
}
