namespace Marchwyn.Rooms.Protocol;

/// <summary>The size limits of the protocol; a message that exceeds one is malformed.</summary>
public static class Limits
{
    /// <summary>The longest message of a client, in bytes.</summary>
    public const int Message = 16 * 1024;

    /// <summary>The longest stream message: it has to fit into one packet on any network.</summary>
    public const int StreamMessage = 960;

    /// <summary>Names of rooms, players, levels, templates, methods and properties, in bytes of UTF-8.</summary>
    public const int Name = 128;
    public const int Text = 4 * 1024;

    /// <summary>Values in a list: arguments of a call, creation values of an object, properties of a table.</summary>
    public const int Values = 32;
    public const int Bytes = 8 * 1024;
    public const int IntArray = 1024;

    /// <summary>
    /// The largest component of a vector: far beyond any level, yet squares and products stay finite.
    /// </summary>
    public const float Coordinate = 1_000_000;
}
