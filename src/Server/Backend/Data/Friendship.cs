namespace Marchwyn.Server.Backend.Data;

/// <summary>The lower id comes first, so that a unique key allows one friendship for a pair.</summary>
internal sealed class Friendship
{
    public int Id { get; set; }
    public int FirstId { get; set; }
    public int SecondId { get; set; }

    // only queries read these, and they include them
    public Account First { get; set; } = null!;
    public Account Second { get; set; } = null!;

    public int AskerId { get; set; }
    public bool IsAccepted { get; set; }
}
