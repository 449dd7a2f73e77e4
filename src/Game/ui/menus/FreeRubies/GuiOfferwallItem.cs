/*
 * Copies one feed entry into the row's texts, starts a routine for its icon, and keeps its link
 * for the later press, which brings no data of its own.
 */
namespace Marchwyn.UI;

/// <summary>A row with one offer of the feed.</summary>
public sealed class GuiOfferwallItem : Component
{
    private string targetURL = "";

    public Text OfferTitleText { get; set; }
    public Text OfferDescriptionText { get; set; }
    public Text RewardText { get; set; }
    public Image ImageOfferIcon { get; set; }

    [PublicAPI]
    public void InitOffer(AppOfTheDayData data)
    {
        RewardText.Value = $"{data.RewardValue}";
        OfferDescriptionText.Value = data.Description;
        OfferTitleText.Value = data.Title;
        // StartOfferAction reads this, so InitOffer must run before the row can open its offer.
        targetURL = data.URL;
        StartRoutine(DownloadOfferIcon(data.IconURL));
    }

    public IEnumerator<Wait> DownloadOfferIcon(string url) => Helpers.LoadIcon(ImageOfferIcon, url);

    public void StartOfferAction() => WebLinks.Open(targetURL);
}
