namespace Marchwyn.Tutorial;

/// <summary>Opens the tutorial's dialogs.</summary>
public sealed partial class TutorialController
{
    /// <summary>Every such dialog is a tutorial dialog, whatever the trigger.</summary>
    public void ShowTutorialDialog(
        int dialogIndex,
        Enums.ZurazDialogCharacter character,
        Enums.ZurazDialogTrigger trigger
    ) => StartRoutine(StartShowTutorialDialog(dialogIndex, character));

    public IEnumerator<Wait> StartShowTutorialDialog(int dialogIndex, Enums.ZurazDialogCharacter character)
    {
        yield break;
    }

    public IEnumerator<Wait> LoadZurazDialogAndStartHeroTutorial(
        int dialogIndex,
        Enums.ZurazDialogCharacter character
    ) => StartShowTutorialDialog(dialogIndex, character);

    public IEnumerator<Wait> LoadZurazDialogAndStartMissionTutorial(int dialogIndex) =>
        StartShowTutorialDialog(dialogIndex, Enums.ZurazDialogCharacter.SoldierNeutral);

    public IEnumerator<Wait> LoadZurazDialogAndStartLeagueTutorial(int dialogIndex) =>
        StartShowTutorialDialog(dialogIndex, Enums.ZurazDialogCharacter.SoldierNeutral);

    public IEnumerator<Wait> ShowZurazDialog(
        int dialogIndex,
        Enums.ZurazDialogCharacter character,
        Enums.ZurazDialogTrigger trigger
    )
    {
        yield break;
    }
}
