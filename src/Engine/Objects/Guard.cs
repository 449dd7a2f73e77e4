namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;

/// <summary>Keeps a fault in one hook, routine or handler from stopping the frame.</summary>
public static class Guard
{
    public static void Run(Thing owner, Action action) => Run(owner, action, static (_, work) => work());

    /// <summary>The same for what happens all the time: a static action makes no garbage.</summary>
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

    /// <summary>Tells all who listen to an event, also those after one that fails.</summary>
    public static void Raise(object owner, Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as Component ?? owner, handler, static (_, tell) => tell());
    }

    public static void Raise<T>(object owner, Action<T>? handlers, T told)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as Component ?? owner, (handler, told), static (_, one) => one.handler(one.told));
    }

    /// <summary>The same for handlers that have a type of their own.</summary>
    public static void Raise<THandler>(object owner, THandler? handlers, Action<THandler> tell)
        where THandler : Delegate
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as Component ?? owner, (handler, tell), static (_, one) => one.tell(one.handler));
    }

    public static void Report(object owner, Exception fault) => Log.Error($"{owner}: {fault}");
}
