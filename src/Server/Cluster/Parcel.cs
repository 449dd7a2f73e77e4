/*
 * Pack adds a message to the end of a buffer, and Unpack reads the whole parcel back, message by
 * message.
 */
namespace Marchwyn.Server.Cluster;

using Marchwyn.Rooms.Protocol;

/// <summary>Several messages between a client's server and its room's, packed into one call.</summary>
internal static class Parcel
{
    public delegate void Unpacker(Guid session, ReadOnlySpan<byte> message, bool isReliable);

    public static void Pack(MessageWriter writer, Guid session, ReadOnlySpan<byte> message, bool isReliable)
    {
        Span<byte> id = stackalloc byte[16];
        session.TryWriteBytes(id);
        writer.Raw(id);
        writer.Bool(isReliable);
        writer.Int(message.Length);
        writer.Raw(message);
    }

    /// <summary>
    /// Reads the fields in exactly the order in which Pack writes them, so both must change
    /// together. No count is stored: the loop ends with the bytes, and an empty parcel unpacks
    /// nothing.
    /// </summary>
    public static void Unpack(byte[] parcel, Unpacker unpack)
    {
        var reader = new MessageReader(parcel);
        while (reader.Left > 0)
        {
            var session = new Guid(reader.Take(16));
            bool isReliable = reader.Bool();
            unpack(session, reader.Take(reader.Int()), isReliable);
        }
    }
}
