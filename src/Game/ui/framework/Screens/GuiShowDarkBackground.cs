/*
 * Starts the picture clear and, on a change of screen, fades it in for menus other than the main
 * screen and league, and out for the rest.
 */
namespace Marchwyn.UI;

/// <summary>Fades a picture over the map while a screen with panels of its own is open.</summary>
public sealed class GuiShowDarkBackground : Component
{
    private const float FadeSeconds = 0.2f;

    private float fullAlpha;
    private Tween? fade;

    public Image Image { get; set; }

    protected override void Created()
    {
        fullAlpha = Image.Color.A;
        Image.Color = Image.Color.WithAlpha(0);
    }

    protected override void Enabled() => MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        bool showsMap = gameScreen is GameScreen.MainScreen or GameScreen.League;
        bool isDark = MainUIController.Instance.IsMenu(gameScreen) && !showsMap;
        // An old fade-out could otherwise disable the picture during a new fade-in.
        fade?.Stop();
        // Enables the picture before a fade-in, but leaves it enabled during a fade-out until
        // OnEnd.
        Image.IsEnabled |= isDark;
        fade = Image.FadeTo(isDark ? fullAlpha : 0, FadeSeconds).OnEnd(() => Image.IsEnabled = isDark);
    }
}
