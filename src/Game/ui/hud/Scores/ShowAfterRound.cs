/*
 * Subscribes to the leaderboard's static event just while enabled, then activates the target
 * whoever won; nothing here deactivates it again.
 */
namespace Marchwyn.UI;

/// <summary>Activates its target when the round ends.</summary>
public sealed class ShowAfterRound : Component
{
    public SceneObject Target { get; set; }

    protected override void Enabled() => LeaderboardController.OnRoundFinished += HandleOnRoundFinished;

    protected override void Disabled() => LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon) => Target.SetActive(true);
}
