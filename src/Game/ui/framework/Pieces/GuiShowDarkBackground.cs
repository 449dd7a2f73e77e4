/*
 * Enables Image when the screen changes to Shop, Settings or Hero and disables it on a change to
 * any other; until the first change after enabling, the image stays as it was.
 */
namespace Marchwyn.UI;

/// <summary>Lies dark behind screens that are full of things.</summary>
public sealed class GuiShowDarkBackground : Component
{
    public Image Image { get; set; }

    protected override void Enabled() => MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private void HandleOnGameScreenChanged(GameScreen gameScreen) =>
        Image.IsEnabled = gameScreen is GameScreen.Shop or GameScreen.Settings or GameScreen.Hero;
}
