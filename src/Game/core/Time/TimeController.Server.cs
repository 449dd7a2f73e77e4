namespace Marchwyn.Core;

public sealed partial class TimeController
{
    /// <summary>Asks the server for its time anew.</summary>
    public void UpdateServerTime()
    {
    }
}
