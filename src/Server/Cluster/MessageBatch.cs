/*
 * Append writes one message behind the others in a buffer, and ForEach walks the finished bytes
 * and hands them out in the same order.
 */
namespace Marchwyn.Server.Cluster;

using Marchwyn.Rooms.Protocol;

/// <summary>The format of several messages packed into one call between two servers.</summary>
internal static class MessageBatch
{
    public delegate void MessageHandler(Guid session, ReadOnlySpan<byte> message, bool isReliable);

    /// <summary>
    /// The length goes before the message, because nothing else marks where it ends. An empty
    /// message still adds an entry, so a heartbeat causes a call.
    /// </summary>
    public static void Append(MessageWriter writer, Guid session, ReadOnlySpan<byte> message, bool isReliable)
    {
        Span<byte> id = stackalloc byte[16];
        session.TryWriteBytes(id);
        writer.Raw(id);
        writer.Bool(isReliable);
        writer.Int(message.Length);
        writer.Raw(message);
    }

    public static void ForEach(byte[] batch, MessageHandler handle)
    {
        var reader = new MessageReader(batch);
        while (reader.Remaining > 0)
        {
            var session = new Guid(reader.Take(16));
            bool isReliable = reader.Bool();
            handle(session, reader.Take(reader.Int()), isReliable);
        }
    }
}
