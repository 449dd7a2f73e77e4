/*
 * Shows one of two effect objects by the strength of the swarm found among its parents. It picks
 * one on enabling, then again whenever a strength change is reported for the swarm's group, until
 * it is disabled.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>The speed effect of the swarm that it is attached to, small or big by the swarm's level.</summary>
public sealed class ActiveSkillSpeedFx : Component
{
    private const int MinBigLevel = 6;

    public SceneObject SmallFx { get; set; }
    public SceneObject BigFx { get; set; }

    public SwarmController? CurrentSwarmController { get; private set; }

    protected override void Enabled()
    {
        CurrentSwarmController = GetInParents<SwarmController>();
        ShowSize();
        SwarmController.OnSwarmStrengthChanged += HandleOnSwarmStrengthChanged;
    }

    protected override void Disabled() => SwarmController.OnSwarmStrengthChanged -= HandleOnSwarmStrengthChanged;

    private void HandleOnSwarmStrengthChanged(int ownerId, bool increased, int newStrength)
    {
        if (CurrentSwarmController?.GetGroupId() == ownerId)
            ShowSize();
    }

    private void ShowSize()
    {
        // Without a swarm the comparison with null is false, so the small effect shows; strength 5
        // is small, 6 is big.
        bool isBig = CurrentSwarmController?.GetSwarmStrength() >= MinBigLevel;
        SmallFx.SetActive(!isBig);
        BigFx.SetActive(isBig);
    }
}
