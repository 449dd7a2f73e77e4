/*
 * Acts when Escape is released, not when it is pressed. Frame follows the key and notes when the
 * press began, and LatePressGuard judges by that time whether it counts. An open dialog then
 * answers first; otherwise GoBack does, unless CanGoBack blocks it for locked input or a tutorial.
 */
namespace Marchwyn.UI;

/// <summary>The Escape key: it closes a popup, leaves a screen, or asks whether to quit or to leave the match.</summary>
public sealed partial class MainUIController
{
    private const string EscapeKey = "Escape";

    private bool isEscapeDown;
    private double escapeTime;
    private bool isPlayPanelShown;

    protected override void Frame()
    {
        var input = World.Current.Input;
        bool wasDown = isEscapeDown;
        // A tap too short to be seen as held still counts as down for this frame, and so as
        // released in the next.
        isEscapeDown = input.IsKeyDown(EscapeKey) || input.WasKeyPressed(EscapeKey);
        if (isEscapeDown && !wasDown)
            escapeTime = Time.ExactReal;
        if (!wasDown || isEscapeDown || !LatePressGuard.TryGoBack(escapeTime))
            return;
        if (ZurazUIDialog.IsShown)
            ZurazUIDialog.Instance.GoBack();
        else if (CanGoBack())
            GoBack();
    }

    private bool CanGoBack()
    {
        var tutorial = TutorialController.Instance;
        // during a match only the menus' canvas is locked
        return (canvas.TakesInput || currentGameScreen == GameScreen.Battle)
            && !tutorial.IsInTutorialMatch
            && (currentGameScreen == GameScreen.Battle || !tutorial.IsLeagueTutorialActive())
            && !tutorial.IsPlayingHeroTutorial;
    }

    private void GoBack()
    {
        var popups = UIFeedbackController.Instance;
        var panel = PanelOf(currentGameScreen);
        // The first match wins, so the order matters. A popup that is still loading also takes the
        // key, which keeps the screen behind it from closing. The question whether to quit comes
        // only on the main screen with nothing else to leave.
        if (WaitingSpinner.CanCancel)
            WaitingSpinner.ActionCancel();
        else if (popups.IsBusy)
            popups.GoBack();
        else if (currentGameScreen == GameScreen.Battle)
            GUIController.Instance.GoBack();
        else if ((panel ?? panelMatchResult)?.Get<IBackHandler>() is { } handler)
            handler.GoBack();
        else if (isPlayPanelShown)
            SetMainMenuPanel(true, false);
        else if (currentGameScreen == GameScreen.MainScreen)
            popups.OpenFeedbackScreen(FeedbackScreen.ExitGame);
        else if (panel is not null)
            OpenScreen(GameScreen.MainScreen);
    }
}
