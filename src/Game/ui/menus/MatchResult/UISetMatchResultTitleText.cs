namespace Marchwyn.UI;

/// <summary>Shows the result screen's title in the text of its own object.</summary>
public sealed class UISetMatchResultTitleText : Component
{
    private Text titleText;

    protected override void Created() => titleText = Object.GetRequired<Text>();

    protected override void Enabled()
    {
        HandleOnGameScreenChanged(MainUIController.Instance.CurrentGameScreen);
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        // the title is still drawn in the frame in which the next screen opens
        if (gameScreen is GameScreen.MatchResult or GameScreen.MatchResultLiveMission)
            titleText.Term = $"Panel.{gameScreen}.Title";
    }
}
