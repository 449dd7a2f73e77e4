namespace Marchwyn.Server.Backend.Data;

internal sealed class Gift
{
    public int Id { get; set; }
    public int PlayerId { get; set; }
    public string Currency { get; set; }
    public int Amount { get; set; }
    public bool IsSent { get; set; }
}
