namespace Marchwyn.Tests.Server;

using Marchwyn.Rooms.Protocol;

/// <summary>Records the messages that a room sends to each player, those in bundles one by one.</summary>
internal sealed class RecordingRoomOutput : IRoomOutput
{
    private readonly List<(int Actor, byte[] Message)> messages = [];
    private readonly Dictionary<int, int> waiting = [];

    public void Send(ReadOnlySpan<int> actors, ReadOnlySpan<byte> message, bool isReliable)
    {
        foreach (int actor in actors)
        {
            if (message[0] == (byte)ServerMessage.Bundle)
                AddBundle(actor, new MessageReader(message[1..]));
            else
                messages.Add((actor, message.ToArray()));
        }
    }

    void IRoomOutput.ReportWaiting(int actor, int bytes) => waiting[actor] = bytes;

    public int WaitingFor(int actor) => waiting.GetValueOrDefault(actor);

    public List<byte[]> For(int actor) => [.. messages.Where(sent => sent.Actor == actor).Select(sent => sent.Message)];

    public List<ServerMessage> KindsFor(int actor) => [.. For(actor).Select(message => (ServerMessage)message[0])];

    public void Clear() => messages.Clear();

    private void AddBundle(int actor, MessageReader bundle)
    {
        while (bundle.Remaining > 0)
            messages.Add((actor, bundle.Take(bundle.UShort()).ToArray()));
    }
}
