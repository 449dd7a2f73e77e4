namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// Sends newcomers the room's history in bundles, the next one when they have received an earlier one. What the room
/// sends meanwhile waits behind it, so they get everything in order. To all others it passes the messages on.
/// </summary>
internal sealed class HistorySender(IRoomOutput output) : IRoomOutput
{
    /// <summary>A newcomer has this many on their way, so that his line doesn't pause between them.</summary>
    private const int BundlesAtOnce = 2;

    /// <summary>Together they fill the 64 packets that the transport sends before the first is acknowledged.</summary>
    private const int MaxBundleBytes = 30 * 1024;

    // one for each thread, because a room rarely needs it
    [ThreadStatic]
    private static MessageWriter? buffer;

    private readonly Dictionary<int, Newcomer> newcomers = [];

    /// <summary>Everything that is sent to the player from now on comes after the history.</summary>
    public void Start(int actor, IEnumerable<byte[]> history)
    {
        var newcomer = new Newcomer(actor);
        foreach (byte[] message in history)
            newcomer.Enqueue(message);
        newcomers.Add(actor, newcomer);
        SendBundles(newcomer);
    }

    /// <summary>The player has received a bundle.</summary>
    public void Confirm(int actor)
    {
        if (!newcomers.TryGetValue(actor, out var newcomer))
            return;
        newcomer.Unconfirmed--;
        SendBundles(newcomer);
    }

    public void Remove(int actor) => newcomers.Remove(actor);

    public void Send(ReadOnlySpan<int> actors, ReadOnlySpan<byte> message, bool isReliable)
    {
        if (newcomers.Count == 0 || !isReliable)
        {
            output.Send(actors, message, isReliable);
            return;
        }

        byte[]? copy = null;
        foreach (int actor in actors)
        {
            if (newcomers.TryGetValue(actor, out var newcomer))
            {
                newcomer.Enqueue(copy ??= message.ToArray());
                SendBundles(newcomer);
            }
            else
                output.Send([actor], message, isReliable);
        }
    }

    private void SendBundles(Newcomer newcomer)
    {
        while (newcomer.Waiting.Count > 0 && newcomer.Unconfirmed < BundlesAtOnce)
        {
            var bundle = (buffer ??= new()).Start(ServerMessage.Bundle);
            do
            {
                byte[] message = newcomer.Dequeue();
                bundle.UShort(message.Length);
                bundle.Raw(message);
            } while (newcomer.Waiting.TryPeek(out var next) && bundle.Length + next.Length < MaxBundleBytes);
            newcomer.Unconfirmed++;
            output.Send([newcomer.Actor], bundle.Written, isReliable: true);
        }
        output.ReportWaiting(newcomer.Actor, newcomer.WaitingBytes);
        if (newcomer.Waiting.Count == 0)
            newcomers.Remove(newcomer.Actor);
    }

    private sealed class Newcomer(int actor)
    {
        private const int Overhead = 32;

        public int Actor => actor;

        /// <summary>The history's messages are shared with it, and the later ones among all newcomers.</summary>
        public Queue<byte[]> Waiting { get; } = [];

        /// <summary>What they take in memory.</summary>
        public int WaitingBytes { get; private set; }

        public int Unconfirmed { get; set; }

        public void Enqueue(byte[] message)
        {
            Waiting.Enqueue(message);
            WaitingBytes += Overhead + message.Length;
        }

        public byte[] Dequeue()
        {
            byte[] message = Waiting.Dequeue();
            WaitingBytes -= Overhead + message.Length;
            return message;
        }
    }
}
