namespace Marchwyn.Engine;

/// <summary>Keeps a fault in one hook, routine or handler from stopping the frame.</summary>
public static class Guard
{
    public static void Run(Thing owner, Action action)
    {
        try
        {
            action();
        }
        catch (Exception fault)
        {
            Report(owner, fault);
        }
    }

    public static void Report(object owner, Exception fault) => Log.Error($"{owner}: {fault}");
}
