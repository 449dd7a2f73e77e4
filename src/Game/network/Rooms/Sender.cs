namespace Marchwyn.Network;

/// <summary>Who may make a remote call.</summary>
public enum Sender
{
    Anybody,

    /// <summary>The room's master client.</summary>
    Master,

    /// <summary>The client that controls the object: its owner, or the master for a room object.</summary>
    Owner,
}
