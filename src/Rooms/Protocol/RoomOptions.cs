namespace Marchwyn.Rooms.Protocol;

/// <summary>A room's settings, both at its creation and afterwards.</summary>
public sealed class RoomOptions
{
    /// <summary>Players may enter.</summary>
    public bool IsOpen { get; set; } = true;

    /// <summary>The room is listed and found by random joins. An invisible room can still be joined by name.</summary>
    public bool IsVisible { get; set; } = true;
    public byte MaxPlayers { get; set; } = 8;
    public PropertyTable Properties { get; set; } = [];

    /// <summary>Keys of the properties that the lobby shows.</summary>
    public string[] LobbyProperties { get; set; } = [];

    /// <summary>
    /// The rule of random joins: open, visible, the same size (0: any), all expected properties equal.
    /// </summary>
    public bool Matches(byte maxPlayers, PropertyTable expected) =>
        IsOpen && IsVisible && (maxPlayers == 0 || maxPlayers == MaxPlayers) && Properties.Matches(expected);

    public void Write(MessageWriter writer)
    {
        writer.Bool(IsOpen);
        writer.Bool(IsVisible);
        writer.Byte(MaxPlayers);
        writer.Properties(Properties);
        writer.Values(LobbyProperties);
    }

    public static RoomOptions Read(ref MessageReader reader)
    {
        var options = new RoomOptions
        {
            IsOpen = reader.Bool(),
            IsVisible = reader.Bool(),
            MaxPlayers = reader.Byte(),
            Properties = reader.Properties(),
        };
        var keys = reader.Values();
        options.LobbyProperties = [.. keys.OfType<string>()];
        if (options.LobbyProperties.Length != keys.Length || options.MaxPlayers == 0)
            reader.Fail();
        return options;
    }
}
