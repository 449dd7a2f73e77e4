/*
 * Fills the panel afresh on each enabling from the offer wall's current entry, or hides
 * ButtonInOut if there is no entry or it can't be opened. The entry stays in appData, so a press
 * on the button opens the same app that the texts describe.
 */
namespace Marchwyn.UI;

/// <summary>A shop panel with the feed's best paying free app.</summary>
public sealed class GuiAppOfTheDay : Component
{
    private AppOfTheDayData? appData;

    public SceneObject ButtonInOut { get; set; }
    public Text TextAppTitle { get; set; }
    public Text TextAppDescription { get; set; }
    public Text TextAppReward { get; set; }
    public Image ImageApp { get; set; }

    public IEnumerator<Wait> LoadIcon(string iconUrl) => Helpers.LoadIcon(ImageApp, iconUrl);

    public void ActionGetApp() => AppOfTheDayController.Instance.OpenAppOfTheDay(appData);

    protected override void Enabled()
    {
        appData = OfferWallController.Instance.OrNull()?.Data;
        // a feed without a free app gives its first entry, whatever that holds
        if (appData is null || !AppOfTheDayController.Instance.CanOpen(appData))
        {
            ButtonInOut.SetActive(false);
            return;
        }
        ButtonInOut.SetActive(true);
        TextAppTitle.Value = appData.Title;
        TextAppDescription.Value = appData.Description;
        // The localized sentence holds the placeholder [value]. A reward of 50 puts 50 in its
        // place.
        TextAppReward.Value = Helpers
            .GetLocalizedString("AppOfTheDay.Reward")
            .Replace("[value]", $"{appData.RewardValue}");
        StartRoutine(LoadIcon(appData.IconURL));
    }
}
