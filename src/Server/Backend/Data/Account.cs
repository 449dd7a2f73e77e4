namespace Marchwyn.Server.Backend.Data;

/// <summary>A player. His belongings stay on his device; the server knows only who he is and where he stands.</summary>
internal sealed class Account
{
    /// <summary>Lower ids are the league's bots.</summary>
    public const int FirstId = 1000;

    public int Id { get; set; }

    /// <summary>The SHA-256 of his password, which is random and needs no salt.</summary>
    public required byte[] PasswordDigest { get; set; }
    public string RoomsId { get; set; } = "";

    /// <summary>Since when he has borne it, in Unix milliseconds: anybody can claim an id, but only later.</summary>
    public long RoomsIdTime { get; set; }

    /// <summary>His id at a login provider, by which others find his picture; empty without a login.</summary>
    public string SocialId { get; set; } = "";
    public string Name { get; set; } = "";
    public int Level { get; set; } = 1;
    public int Prestige { get; set; }

    /// <summary>The number of his drawn face; null until his game has named it.</summary>
    public int? Portrait { get; set; }
    public int Stage { get; set; } = 1;
    public string Email { get; set; } = "";
    public string LastBooking { get; set; } = "";

    public object ToUser() =>
        new
        {
            id = Id,
            name = PlayerNames.WithId(Name, Id),
            rooms_id = RoomsId,
        };
}
