/*
 * Declares a component that adds no members to its base class.
 */
namespace Marchwyn.ActiveSkills;

public sealed class SwarmSplitShockWaveCollider : Component;
