namespace Marchwyn.SwarmLogic;

/// <summary>Two swarms in contact, the reporting one first.</summary>
public readonly record struct SwarmCollision(SwarmCollider SwarmCollider1, SwarmCollider SwarmCollider2);
