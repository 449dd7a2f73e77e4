namespace Marchwyn.Server.Backend.Data;

internal sealed class Gift
{
    public int Id { get; set; }
    public int PlayerId { get; set; }
    public required string Currency { get; set; }
    public int Amount { get; set; }

    /// <summary>The game has it on its disk. Until then it is sent with every reply.</summary>
    public bool IsSaved { get; set; }
}
