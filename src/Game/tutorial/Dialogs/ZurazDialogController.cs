/*
 * Shows the greeting, rating and cloud save dialogs and notes in Preferences what was shown or
 * answered. The public methods choose trigger, character and layout, and Show hands them to
 * ZurazUIDialog. Answers are handled there; it calls back to mark the rating as answered and to
 * ask the second rating question.
 */
namespace Marchwyn.Tutorial;

using Character = Enums.ZurazDialogCharacter;
using Layout = Enums.ZurazDialogLayout;
using Trigger = Enums.ZurazDialogTrigger;

/// <summary>Character dialogs outside the tutorial. A question is asked only where its service is there.</summary>
public sealed class ZurazDialogController : Component
{
    private const string RatingKey = "ShownRatingDialogVersion";
    private const string GreetingKey = "LastAppStartDialogTime";
    private const string CloudSaveKey = "ShownCloudSaveDialog";
    /// <summary>
    /// Passed for each dialog here, as they are told apart by their trigger and not by an index.
    /// </summary>
    private const int NoIndex = -1;

    public static ZurazDialogController Instance { get; private set; }

    /// <summary>A good rating leads to the page, a bad one to a mail, so the question needs both.</summary>
    public static bool IsRatingAvailable =>
        WebLinks.CanOpen(ServiceSettings.Current.RatingUrl) && WebLinks.CanMail(Balancing.Instance.UrlEmail);

    /// <summary>
    /// Only the presence of the key counts. The stored version is not compared, so an answer also
    /// holds after an update.
    /// </summary>
    public static bool IsRatingAnswered => Preferences.Has(RatingKey);

    public static void MarkRatingAnswered()
    {
        Preferences.Set(RatingKey, Helpers.GetBundleVersion());
        SaveController.RequestSave();
    }

    public void ShowRatingStep1Dialog()
    {
        if (IsRatingAvailable)
            Show(Trigger.RatingStep1, Character.SoldierHappy, Layout.TwoButtons);
    }

    /// <summary>
    /// Makes no check of its own: ZurazUIDialog comes here from step 1, which has made it.
    /// </summary>
    public void ShowRatingStep2Dialog() => Show(Trigger.RatingStep2, Character.SoldierWorried, Layout.TwoButtons);

    /// <summary>Greets the player, at most once in 24 hours.</summary>
    [PublicAPI]
    public void CheckToOpenZurazWelcomeDialog()
    {
        var now = DeviceClock.Now;
        var last = Helpers.ParseBinaryTime(Preferences.GetText(GreetingKey));
        // Without a stored time the greeting is shown at once.
        if (last is null || Helpers.IsTheNextDayOrLater(now, last.Value))
            ShowAppStartDialog(now);
    }

    public void ShowAppStartDialog(DateTime startTime)
    {
        Show(Trigger.AppStart, Character.SoldierHappy, Layout.TapContinue);
        // ToBinary packs the time and its kind into one number, which is kept as text and read
        // back by ParseBinaryTime.
        Preferences.Set(GreetingKey, startTime.ToBinary().ToString());
    }

    [PublicAPI]
    public bool HasSeenCloudSaveDialog() => Preferences.Has(CloudSaveKey);

    [PublicAPI]
    public void ShowCloudSaveDialog()
    {
        // Leaves before the key is set, so the question can still come once the service is there.
        if (!CloudSave.IsAvailable)
            return;
        Show(Trigger.CloudSave, Character.SoldierHappy, Layout.TwoButtons);
        // Set on showing, whatever the answer, so a player who quits without one has still seen
        // it.
        Preferences.Set(CloudSaveKey, 1);
    }

    protected override void Created() => Instance = this;

    private static void Show(Trigger trigger, Character character, Layout layout) =>
        ZurazUIDialog.Instance.ShowZurazDialog(NoIndex, trigger, character, layout);
}
