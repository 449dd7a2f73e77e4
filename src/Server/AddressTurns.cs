namespace Marchwyn.Server;

/// <summary>
/// Work that is done for one client after the other. Of each address only a few wait for it at a time, so that many clients
/// behind one address don't keep everybody else waiting.
/// </summary>
internal sealed class AddressTurns(int count)
{
    private readonly SemaphoreSlim turns = new(count);

    /// <param name="cancellation">Ends the wait when the client hangs up, or such requests would pile up.</param>
    public async Task<T> TakeAsync<T>(Func<Task<T>> work, CancellationToken cancellation = default)
    {
        await turns.WaitAsync(cancellation);
        try
        {
            return await work();
        }
        finally
        {
            turns.Release();
        }
    }
}
