namespace Marchwyn.Tutorial;

/// <summary>Opens the tutorial's dialogs.</summary>
public sealed partial class TutorialController
{
    private SceneLoad? dialogLoad;

    /// <summary>The tutorial dialog that was asked for last; it opens a moment later.</summary>
    private int requestedDialog;

    /// <summary>The heroes' or the league's lesson has begun, and goes on only on the screens that it leads to.</summary>
    public bool IsPlayingLateLesson =>
        IsPlayingHeroTutorial
        || (
            IsLeagueTutorialActive()
            && requestedDialog is >= TutorialDialogs.LeagueBegins and <= TutorialDialogs.LeagueGoal
        );

    private static ZurazUIDialog Box => ZurazUIDialog.Instance;

    /// <summary>Every such dialog is a tutorial dialog, whatever the trigger.</summary>
    public void ShowTutorialDialog(
        int dialogIndex,
        Enums.ZurazDialogCharacter character,
        Enums.ZurazDialogTrigger trigger
    ) => StartRoutine(StartShowTutorialDialog(dialogIndex, character));

    public IEnumerator<Wait> StartShowTutorialDialog(int dialogIndex, Enums.ZurazDialogCharacter character)
    {
        requestedDialog = dialogIndex;
        if (!ZurazUIDialog.Instance.Exists())
            yield return StartRoutine(LoadZurazDialog());
        // all listeners must have heard that one dialog closed before they hear that the next opens
        yield return Wait.EndOfFrame;
        bool isOpenAlready =
            Box.IsDialogOpen() && Box.CurrentDialogIndex == dialogIndex && CurrentDialogIndex != dialogIndex;
        if (!isOpenAlready)
            Box.ShowTutorialDialog(dialogIndex, character, Enums.ZurazDialogLayout.TwoButtons);
    }

    public IEnumerator<Wait> ShowDialog(int step, float delay, Enums.ZurazDialogCharacter character)
    {
        yield return Wait.Seconds(delay);
        yield return StartRoutine(StartShowTutorialDialog(step, character));
    }

    public IEnumerator<Wait> ShowTutorialDialogDelayedTask(int tutorialStep, float delayInSeconds) =>
        ShowDialog(tutorialStep, delayInSeconds, Enums.ZurazDialogCharacter.SoldierHappy);

    public IEnumerator<Wait> LoadZurazDialogAndStartHeroTutorial(
        int dialogIndex,
        Enums.ZurazDialogCharacter character
    ) => StartShowTutorialDialog(dialogIndex, character);

    public IEnumerator<Wait> LoadZurazDialogAndStartMissionTutorial(int dialogIndex) =>
        StartShowTutorialDialog(dialogIndex, Enums.ZurazDialogCharacter.SoldierNeutral);

    public IEnumerator<Wait> LoadZurazDialogAndStartLeagueTutorial(int dialogIndex) =>
        StartShowTutorialDialog(dialogIndex, Enums.ZurazDialogCharacter.SoldierNeutral);

    /// <summary>A remark outside the script; its closing is not reported. The trigger is not used.</summary>
    public IEnumerator<Wait> ShowZurazDialog(
        int dialogIndex,
        Enums.ZurazDialogCharacter character,
        Enums.ZurazDialogTrigger trigger
    )
    {
        yield return StartRoutine(LoadZurazDialog());
        Box.ShowZurazDialog(dialogIndex, Enums.ZurazDialogTrigger.Hero, character, Enums.ZurazDialogLayout.TapContinue);
    }

    /// <summary>Loads the dialog box unless it exists; requests that overlap share one load.</summary>
    public IEnumerator<Wait> LoadZurazDialog()
    {
        if (ZurazUIDialog.Instance.Exists())
            yield break;
        if (dialogLoad is not { IsDone: false })
            dialogLoad = Scenes.Load(SceneNames.Dialog);
        yield return Wait.For(dialogLoad);
    }

    internal void Show(
        int dialogIndex,
        Enums.ZurazDialogCharacter character = Enums.ZurazDialogCharacter.SoldierHappy
    ) => StartRoutine(StartShowTutorialDialog(dialogIndex, character));

    /// <summary>True from the closing of one dialog until the next is asked for.</summary>
    private bool IsBetweenDialogs(int closed, int next) => CurrentDialogIndex == closed && requestedDialog != next;
}
