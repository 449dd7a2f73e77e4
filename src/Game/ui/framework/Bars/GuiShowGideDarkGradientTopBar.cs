/*
 * Enables or disables the gradient image to suit the current screen. It listens to screen changes
 * only while enabled, so Enabled first applies the current screen to catch up with changes it did
 * not hear.
 */
namespace Marchwyn.UI;

/// <summary>Shows the gradient behind the top bar on the main screen only.</summary>
public sealed class GuiShowGideDarkGradientTopBar : Component
{
    public Image GradientImage { get; set; }

    protected override void Enabled()
    {
        HandleOnGameScreenChanged(MainUIController.Instance.CurrentGameScreen);
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private void HandleOnGameScreenChanged(GameScreen gameScreen) =>
        GradientImage.IsEnabled = gameScreen == GameScreen.MainScreen;
}
