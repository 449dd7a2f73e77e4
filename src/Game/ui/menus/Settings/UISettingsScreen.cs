/*
 * Switches between tab pages so that at most one is visible. The show actions go through ShowPage,
 * which calls the virtual HideAllTabScreens before it sets the requested page, so a subclass with
 * more pages only has to extend the hiding.
 */
namespace Marchwyn.UI;

/// <summary>The tabs of the game settings and the social settings.</summary>
public class UISettingsScreen : GuiSettingsMenu
{
    public SceneObject GoGameSettings { get; set; }
    public SceneObject GoSocialSettings { get; set; }
    public Toggle ToggleSettings { get; set; }
    public Toggle ToggleSocial { get; set; }

    public void ActionShowGameSettings(bool show) => ShowPage(GoGameSettings, show);

    public void ActionShowSocialSettings(bool show) => ShowPage(GoSocialSettings, show);

    public virtual void HideAllTabScreens()
    {
        GoGameSettings.SetActive(false);
        GoSocialSettings.SetActive(false);
    }

    public virtual void InitScreen(object? parameter)
    {
        // A parameter of another type, or null, leaves both toggles as they are.
        if (parameter is GameScreen screen)
            (ToggleSettings.IsOn, ToggleSocial.IsOn) = (screen == GameScreen.Settings, false);
    }

    protected override void Enabled() => ToggleSocial.Object.SetActive(SocialLoginController.Instance.IsAvailable);

    protected void ShowPage(SceneObject page, bool show)
    {
        HideAllTabScreens();
        page.SetActive(show);
    }
}
