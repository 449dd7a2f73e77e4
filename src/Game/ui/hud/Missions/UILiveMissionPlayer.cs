namespace Marchwyn.UI;

/// <summary>Marks the own swarm with the running live mission.</summary>
public sealed class UILiveMissionPlayer : Component;
