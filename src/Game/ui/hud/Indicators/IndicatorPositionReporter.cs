/*
 * Reports its object's position to the SwarmIndicatorController at intervals, always under the
 * same SwarmId, and withdraws the indicator when disabled.
 */
namespace Marchwyn.UI;

using static Marchwyn.UI.SwarmIndicatorController;

/// <summary>Gives its object an off-screen indicator while enabled.</summary>
public class IndicatorPositionReporter : Component
{
    private float nextPosSendTimer;

    public IndicatorType IndiciatorType { get; set; } = IndicatorType.RuneStone;

    /// <summary>The id of its indicator.</summary>
    public int SwarmId { get; } = GetUniqueNonPlayerIdForIndicator();

    protected override void Frame()
    {
        if (!Instance.Exists())
            return;
        // The timer counts up from 0, so a report goes out once UpdateInterval has passed, not
        // every frame.
        if (nextPosSendTimer < Instance.UpdateInterval)
        {
            nextPosSendTimer += Time.Delta;
            return;
        }
        nextPosSendTimer = 0;
        Instance.NewSwarmIndicatorPositionReported(
            SwarmId,
            IndiciatorType,
            Object.Position,
            Balancing.Instance.MaxBoidAmount,
            false,
            NonArmyStrength
        );
    }

    /// <summary>
    /// The controller may already be gone here, for instance when the scene is torn down.
    /// </summary>
    protected override void Disabled() => Instance.OrNull()?.RemoveSwarmInidicator(SwarmId);
}
