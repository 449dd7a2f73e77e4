namespace Marchwyn.Server.Cluster;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// Sends messages to another server, one batch at a time. Messages that arrive while a batch is in flight go into the
/// next one, which keeps their order and the number of calls low.
/// </summary>
/// <param name="onLost">
/// Called once, when a batch has failed or too much is waiting. Nothing is sent after that.
/// </param>
internal sealed class MessageBatcher(
    Func<byte[], Task> deliver,
    Action onLost,
    int maxPendingBytes = MessageBatcher.MaxPendingBytes
)
{
    /// <summary>What one client or a few can need.</summary>
    public const int MaxPendingBytes = 8 * 1024 * 1024;

    private readonly Lock sync = new();
    private readonly MessageWriter pending = new();
    private int batch;
    private bool isSending;
    private bool isLost;

    /// <summary>Returns the number of the batch that the message goes into.</summary>
    public int Send(Guid session, ReadOnlySpan<byte> message, bool isReliable)
    {
        int number;
        lock (sync)
        {
            number = batch;
            if (isLost)
                return number;
            MessageBatch.Append(pending, session, message, isReliable);
            // dropping single messages would leave players in a room that they no longer agree with
            if (pending.Length > maxPendingBytes)
                Fail();
            if (isSending)
                return number;
            isSending = true;
        }

        // off the caller's thread, which may hold a room's lock or be a grain's
        _ = Task.Run(SendPendingAsync);
        return number;
    }

    private async Task SendPendingAsync()
    {
        try
        {
            while (TakePending() is { } messages)
                await deliver(messages);
        }
        catch (Exception)
        {
            lock (sync)
                Fail();
        }
    }

    private void Fail()
    {
        if (isLost)
            return;
        isLost = true;
        pending.Clear();
        // off the caller's thread, which holds our lock and may hold a room's
        _ = Task.Run(onLost);
    }

    private byte[]? TakePending()
    {
        lock (sync)
        {
            isSending = pending.Length > 0;
            if (!isSending)
                return null;
            byte[] messages = pending.Written.ToArray();
            pending.Clear();
            batch++;
            return messages;
        }
    }
}
