namespace Marchwyn.Server.Backend.Data;

/// <summary>A player's latest entry in the competition that began at this Unix second.</summary>
internal sealed class CompetitionEntry
{
    public int PlayerId { get; set; }
    public long CompetitionStart { get; set; }
    public required string Hashtag { get; set; }
    public long Value { get; set; }
    public int Minutes { get; set; }
}
