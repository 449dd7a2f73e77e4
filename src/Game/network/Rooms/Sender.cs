namespace Marchwyn.Network;

/// <summary>Who may make a remote call.</summary>
public enum Sender
{
    Anybody,

    /// <summary>The room's master client.</summary>
    Master,

    /// <summary>The client that acts for the object: its owner, or the master if it is the room's.</summary>
    Owner,
}
