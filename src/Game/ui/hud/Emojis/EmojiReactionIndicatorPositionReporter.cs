/*
 * Reports an emoji at a fixed position to the swarm indicators every frame while its object is
 * active. SetEmoji stores what to report and starts the timer; after 3 seconds DisableEmoji hides
 * the indicator, and a second later the object deactivates itself, which ends the reports.
 */
namespace Marchwyn.UI;

/// <summary>Shows an army's emoji where it was sent. Its object is inactive between emojis.</summary>
public sealed class EmojiReactionIndicatorPositionReporter : IndicatorPositionReporter
{
    private const float ShownSeconds = 3;
    private const float HideSeconds = 1;

    private Vector3 position;
    private int emojiId;
    private int networkActorId;
    private string playerName = "";
    private bool isPlayerGroup;

    private static SwarmIndicatorController? Indicators => SwarmIndicatorController.Instance.OrNull();

    public void SetEmoji(Vector3 position, int emojiId, int networkActorId, string playerName, bool isPlayerGroup)
    {
        (this.position, this.emojiId, this.networkActorId) = (position, emojiId, networkActorId);
        (this.playerName, this.isPlayerGroup) = (playerName, isPlayerGroup);
        // an indicator that is already shrinking would hide the new emoji
        if (IsCallPending(nameof(Deactivate)))
            Indicators?.RemoveSwarmInidicator(SwarmId);
        // Comes after the pending check, which would find nothing once the calls are cancelled.
        // Dropping the old timer gives a repeated emoji its full 3 seconds.
        CancelCalls();
        CallLater(nameof(DisableEmoji), ShownSeconds);
    }

    public void DisableEmoji()
    {
        // Without the indicator controller there is nothing to fade out, so the object goes
        // inactive at once.
        if (Indicators is not { } indicators)
        {
            Deactivate();
            return;
        }
        indicators.Hide(SwarmId, IndiciatorType);
        // The object stays active for another second, so that the hiding can play out before it is
        // switched off.
        CallLater(nameof(Deactivate), HideSeconds);
    }

    protected override void Frame() =>
        Indicators?.NewSwarmIndicatorPositionReported(
            SwarmId,
            IndiciatorType,
            position,
            Balancing.Instance.MaxBoidAmount,
            false,
            SwarmIndicatorController.NonArmyStrength,
            emojiId,
            networkActorId,
            playerName,
            isPlayerGroup
        );

    private void Deactivate() => Object.SetActive(false);
}
