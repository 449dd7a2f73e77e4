/*
 * Adds a statistics page to the inherited tabs. Its override of HideAllTabScreens is what the
 * base's ShowPage calls, so opening any of the tabs hides this page too.
 */
namespace Marchwyn.UI;

/// <summary>The settings screen's tabs, with the statistics among them.</summary>
public sealed class UIStatisticsScreen : UISettingsScreen
{
    /// <summary>The screen's parameter: the page to open.</summary>
    public enum Page
    {
        Settings,
        Statistics,
    }

    public SceneObject GoStatsMenu { get; set; }
    public Toggle ToggleStats { get; set; }

    public void ActionShowStatistics(bool show) => ShowPage(GoStatsMenu, show);

    [PublicAPI]
    public void ActionShowCalendar(bool show) => HideAllTabScreens();

    public override void HideAllTabScreens()
    {
        base.HideAllTabScreens();
        GoStatsMenu.SetActive(false);
    }

    public override void InitScreen(object? parameter)
    {
        // Anything but Page.Statistics, null included, opens the game settings.
        bool isStatistics = parameter is Page.Statistics;
        (isStatistics ? ToggleStats : ToggleSettings).IsOn = true;
        // Shown directly, so the right page does not depend on a toggle's handler.
        ShowPage(isStatistics ? GoStatsMenu : GoGameSettings, true);
        Object.GetAllInChildren<UITabButton>().ForEach(static tab => tab.ShowState());
    }
}
