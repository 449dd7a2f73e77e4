namespace Marchwyn.ActiveSkills;

public sealed partial class SwarmSplitShockWaveCollider : Component;
