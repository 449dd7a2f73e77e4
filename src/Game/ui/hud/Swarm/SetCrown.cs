namespace Marchwyn.UI;

/// <summary>The crown above the swarms of the scoreboard's leader.</summary>
public sealed class SetCrown : Component
{
    public SwarmController CurrentSwarmController { get; set; }
    public Image CrownImage { get; set; }

    /// <summary>A burst that ends by itself.</summary>
    public SceneObject CrownImageFx { get; set; }

    protected override void Enabled()
    {
        LeaderboardController.OnLeaderboardChanged += HandleOnLeaderboardChanged;
        // the lead may have changed while the swarm was out of view; a new swarm knows its army a frame later
        CallLater(nameof(UpdateCrown), 0);
    }

    protected override void Disabled() => LeaderboardController.OnLeaderboardChanged -= HandleOnLeaderboardChanged;

    private void HandleOnLeaderboardChanged(OrderedDictionary<RoomPlayer, PlayerScore> leaderboard) => UpdateCrown();

    private void UpdateCrown()
    {
        bool isLeader = !TutorialController.Instance.IsInTutorial && IsLeader();
        if (isLeader && !CrownImage.IsEnabled)
        {
            // activation restarts the burst
            CrownImageFx.SetActive(false);
            CrownImageFx.SetActive(true);
        }
        CrownImage.IsEnabled = isLeader;
    }

    private bool IsLeader()
    {
        var scoreboard = LeaderboardController.Instance;
        if (
            CurrentSwarmController.ParentGroup.OrNull() is not { } army
            || scoreboard.GetCurrentLeaderboard().Count == 0
        )
            return false;
        string? player = army.IsPlayerGroup() ? army.GetNetworkUserId() : army.Get<SwarmGroupAIController>()?.BotPlayer;
        return player is not null && scoreboard.CalcCurrentPlayerRank(player, !army.IsPlayerGroup()) == 1;
    }
}
