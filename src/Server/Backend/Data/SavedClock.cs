namespace Marchwyn.Server.Backend.Data;

/// <summary>The only row of its table: what the clock of the seasons must know after a restart.</summary>
internal sealed class SavedClock
{
    public const int OnlyId = 1;

    public int Id { get; set; }
    public required string Record { get; set; }
}
