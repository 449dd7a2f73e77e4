namespace Marchwyn.SwarmLogic;

/// <summary>Two swarms in contact, in the order in which it was noticed.</summary>
public sealed record SwarmCollision(SwarmCollider SwarmCollider1, SwarmCollider SwarmCollider2);
