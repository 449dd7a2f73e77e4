/*
 * Switches CastUI at each screen change while enabled; enabling doesn't apply the current screen,
 * so CastUI keeps its state until the next change.
 */
namespace Marchwyn.UI;

/// <summary>Shows a cast control only on the battle screen.</summary>
public sealed class HideCastButton : Component
{
    public SceneObject CastUI { get; set; }

    public void HandleOnGameScreenChanged(GameScreen gameScreen) => CastUI.SetActive(gameScreen == GameScreen.Battle);

    protected override void Enabled() => MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
}
