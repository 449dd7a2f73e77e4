namespace Marchwyn.Server.Cluster;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// Carries messages to another server. What comes while a parcel is on its way goes with the next one,
/// so the order holds and the calls stay few, however much is said.
/// </summary>
internal sealed class ParcelPost(Func<byte[], Task> deliver, Action<Exception> lost)
{
    /// <summary>So much waits only when the other side has fallen.</summary>
    private const int MostWaiting = 8 * 1024 * 1024;

    private readonly Lock gate = new();
    private readonly MessageWriter waiting = new();
    private bool isUnderWay;
    private bool isLost;

    public void Send(Guid session, ReadOnlySpan<byte> message, bool isReliable)
    {
        lock (gate)
        {
            if (isLost || waiting.Length > MostWaiting)
                return;
            Parcel.Pack(waiting, session, message, isReliable);
            if (isUnderWay)
                return;
            isUnderWay = true;
        }

        // away from the caller, who may hold a room or be a grain
        _ = Task.Run(CarryAsync);
    }

    private async Task CarryAsync()
    {
        try
        {
            while (Take() is { } parcel)
                await deliver(parcel);
        }
        catch (Exception fault)
        {
            lock (gate)
                isLost = true;
            lost(fault);
        }
    }

    private byte[]? Take()
    {
        lock (gate)
        {
            isUnderWay = waiting.Length > 0;
            if (!isUnderWay)
                return null;
            byte[] parcel = waiting.Written.ToArray();
            waiting.Clear();
            return parcel;
        }
    }
}
