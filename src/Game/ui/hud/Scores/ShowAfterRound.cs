namespace Marchwyn.UI;

/// <summary>Keeps something for the moment in which the round has been won.</summary>
public sealed class ShowAfterRound : Component
{
    public SceneObject Target { get; set; }

    protected override void Enabled() => LeaderboardController.OnRoundFinished += HandleOnRoundFinished;

    protected override void Disabled() => LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon) => Target.SetActive(true);
}
