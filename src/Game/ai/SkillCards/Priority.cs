namespace Marchwyn.AI;

/// <summary>How much a bot wants a skill card during a live mission.</summary>
public enum Priority
{
    Available,
    NotAvailable,
    Essential,
}
