namespace Marchwyn.UI;

/// <summary>A leave dialog for matches without live missions: it shows the league points earned so far.</summary>
public sealed class GuiLeaveGame : Component
{
    public Text TextTitle { get; set; }
    public Text TextPoints { get; set; }

    public void InitScreen() =>
        TextPoints.Value = Helpers
            .GetLocalizedString("Points")
            .Replace("[value]", $"{GameController.Instance.LeaguePointsToAddToUser}");

    public void ActionContinueGame() => UILeaveLiveGame.ContinueMatch();

    public void ActionLeaveGame() => GameController.Instance.CancelGame(true, false);

    protected override void Enabled() => InitScreen();
}
