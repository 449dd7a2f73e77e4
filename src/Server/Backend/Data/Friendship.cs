namespace Marchwyn.Server.Backend.Data;

/// <summary>The lower id comes first, so that a unique key allows one friendship for a pair.</summary>
internal sealed class Friendship
{
    public int Id { get; set; }
    public int FirstId { get; set; }
    public Account First { get; set; }
    public int SecondId { get; set; }
    public Account Second { get; set; }
    public int AskerId { get; set; }
    public bool IsAccepted { get; set; }
}
