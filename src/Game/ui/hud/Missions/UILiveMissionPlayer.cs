namespace Marchwyn.UI;

/// <summary>Marks the local player's swarm with the running live mission.</summary>
public sealed class UILiveMissionPlayer : Component;
