namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>Collects the streams of many objects into as few packets as they fit into.</summary>
public sealed class StreamBatch
{
    /// <summary>Id and length before each object's values.</summary>
    private const int EntryHeader = 6;

    private readonly MessageWriter message = new(Limits.StreamMessage);
    private readonly NetworkStream stream = new();
    private readonly Action<MessageWriter> send;
    private int sentAt;
    private int start;

    internal StreamBatch(Action<MessageWriter> send) => this.send = send;

    /// <summary>Begins an object's stream: write its values, then call <see cref="End"/>.</summary>
    public NetworkStream Begin()
    {
        stream.StartWriting();
        return stream;
    }

    public void End(int objectId)
    {
        if (stream.Count == 0)
            return;
        stream.FinishWriting();
        var values = stream.Written;
        if (message.Length + EntryHeader + values.Length > Limits.StreamMessage)
        {
            Finish(sendEmpty: false);
            Start(sentAt);
        }
        message.Int(objectId);
        message.UShort(values.Length);
        message.Raw(values);
    }

    internal void Start(int time)
    {
        sentAt = time;
        message.Start(ClientMessage.Stream);
        message.Int(time);
        start = message.Length;
    }

    internal void Finish(bool sendEmpty)
    {
        if (sendEmpty || message.Length > start)
            send(message);
    }
}
