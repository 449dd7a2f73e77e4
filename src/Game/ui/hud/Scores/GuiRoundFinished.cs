namespace Marchwyn.UI;

/// <summary>Names the winner of a round.</summary>
public sealed class GuiRoundFinished : Component
{
    public Text PlayerWhoWonText { get; set; }

    [PublicAPI]
    public void Init(string winnerName) => PlayerWhoWonText.Value = winnerName;
}
