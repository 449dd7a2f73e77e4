/*
 * Turns button presses into calls to MainUIController, apart from the play button's sound and the
 * login popup that the stats button may open.
 */
namespace Marchwyn.UI;

/// <summary>The actions of the main screen's buttons.</summary>
public sealed class UIMainScreen : Component
{
    private static MainUIController Menus => MainUIController.Instance;

    /// <summary>Swaps the main view for the play panel.</summary>
    public void ActionPlay()
    {
        Menus.SetMainMenuPanel(isMainViewActive: false, isScreenExchange: false);
        AudioLocator.GetAudio().PlayDelayedSound(SoundId.Swoosh, 0.2f);
    }

    public void ActionOpenSettings() => Menus.OpenScreen(GameScreen.Settings);

    public void ActionOpenStats()
    {
        // The login comes first: as long as it is offered, the button opens that popup and not the
        // statistics page of the settings screen.
        if (UISocialLoginButton.IsLoginOffered)
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.SocialLogin, true);
        else
            Menus.OpenScreen(GameScreen.Settings, UIStatisticsScreen.Page.Statistics);
    }

    public void ActionOpenShop() => Menus.OpenScreen(GameScreen.Shop);

    public void ActionOpenSkills() => Menus.OpenScreen(GameScreen.SkillCardMenu);

    public void ActionOpenHeroes() => Menus.OpenScreen(GameScreen.Hero);
}
