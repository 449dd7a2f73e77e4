namespace Marchwyn.UI;

/// <summary>Shows the league points that the match brought.</summary>
public sealed class UIMatchResultPoints : Component
{
    public Text GamePointsText { get; set; }

    protected override void Enabled() => GamePointsText.Value = $"{GameController.Instance.LeaguePointsToAddToUser}";
}
