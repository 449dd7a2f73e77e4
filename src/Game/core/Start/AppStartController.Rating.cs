namespace Marchwyn.Core;

public sealed partial class AppStartController
{
    /// <summary>The rating dialog is shown only once.</summary>
    public bool CanShowAppRatingDialog() => !ZurazDialogController.IsRatingAnswered;

    /// <summary>Returns the routine that opens the dialog, or null when nothing is asked.</summary>
    public Routine? ShowAppRatingDialog() =>
        CanShowAppRatingDialog() && ZurazDialogController.IsRatingAvailable ? StartRoutine(AskForRating()) : null;

    private static IEnumerator<Wait> AskForRating()
    {
        if (!ZurazDialogController.Instance.Exists())
        {
            MainUIController.Instance.SetWaitingSpinner(true, WaitingForType.OpenScreen);
            yield return Wait.For(Scenes.Load(SceneNames.Dialog));
            MainUIController.Instance.SetWaitingSpinner(false, WaitingForType.OpenScreen);
        }
        if (ZurazDialogController.Instance.Exists())
            ZurazDialogController.Instance.ShowRatingStep1Dialog();
        yield return Wait.NextFrame;
    }
}
