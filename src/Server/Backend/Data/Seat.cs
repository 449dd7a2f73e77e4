namespace Marchwyn.Server.Backend.Data;

/// <summary>A player's place in a group. He has at most one that is still <see cref="Outcome.Open"/>.</summary>
internal sealed class Seat
{
    public int GroupId { get; set; }
    public int PlayerId { get; set; }

    // only queries read these, and they include them
    public LeagueGroup Group { get; set; } = null!;
    public Account Player { get; set; } = null!;

    public long Score { get; set; }

    /// <summary>When the score was reached, in Unix milliseconds: of equal scores the earlier leads.</summary>
    public long ScoreTime { get; set; }

    /// <summary>How many matches he has booked this season. The rivals play about as many.</summary>
    public int Matches { get; set; }
    public int Position { get; set; }
    public Outcome Outcome { get; set; }

    /// <summary>The game has the result on its disk. Until then it is sent with every reply.</summary>
    public bool IsResultSaved { get; set; }
}
