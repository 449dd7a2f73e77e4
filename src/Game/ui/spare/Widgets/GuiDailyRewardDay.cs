/*
 * Fills one day's title, picture and text from its reward, and animates the check mark of a
 * claimed day. SetContent compares the slot with today's number, and day 7 is treated apart
 * because its reward is a shop item. ScaleCheckMark runs two tweens whose end handlers set the
 * final look.
 */
namespace Marchwyn.UI;

/// <summary>One of the seven days of the daily reward strip.</summary>
public sealed class GuiDailyRewardDay : Component
{
    private const int LastDay = 7;

    private Tween? checkMarkScaleTweener;
    private Tween? checkMarkColorTweener;

    public Image? ImageContent { get; set; }
    public Text? TextContent { get; set; }
    public Text? Title { get; set; }
    public Text? Day7CrossPrice { get; set; }
    public int DaySlot { get; set; } = 1;
    public Image? CheckMarkImage { get; set; }
    public SceneObject? CheckMarkImageScaleFx { get; set; }

    public void SetContent(int today, Reward reward)
    {
        // Day 7 keeps its own title even when it is today. With today at 3, slot 3 reads as today
        // and slot 5 gets the day text with 5 filled in.
        Title?.Value =
            DaySlot == LastDay ? Texts.Get("DailyReward.Day7.Title")
            : DaySlot == today ? Texts.Get("DailyReward.Today")
            : Texts.Get("DailyReward.Day").Replace("[value]", $"{DaySlot}");
        if (TextContent is null)
            return;
        // An empty payload means a reward without a shop item.
        var item = reward.Payload.Length > 0 ? IABController.Instance.GetItemInfo(reward.Payload) : null;
        if (item is not null)
        {
            if (today < LastDay)
                ImageContent?.Sprite = item.ShopIcon;
            Day7CrossPrice?.Value = item.LocalizedPriceString;
        }
        // Earlier days show the amount, such as +50. Day 7 needs the item, and without one its
        // text stays unchanged.
        if (DaySlot < LastDay)
            TextContent.Value = $"+{reward.RewardValue}";
        else if (item is null)
            DebugController.LogWarning("No IabItem for Day7 reward, abort!");
        else
            TextContent.Value = Describe(item);
    }

    public void ScaleCheckMark()
    {
        if (CheckMarkImage is null)
            return;
        // A repeated call must stop the running tweens, or they would keep changing the scale and
        // alpha reset below.
        checkMarkScaleTweener?.Stop();
        checkMarkColorTweener?.Stop();
        CheckMarkImage.Object.LocalScale = new Vector3(5);
        SetCheckMarkAlpha(0);
        checkMarkScaleTweener = CheckMarkImage
            .Object.ScaleTo(1, 0.6f)
            .Ease(Ease.InExpo)
            .OnEnd(ResetCheckMarkScaleAndActivateFx);
        // The fade runs from 0.2 to 0.5 seconds, so the mark is opaque before it lands at 0.6.
        checkMarkColorTweener = CheckMarkImage.FadeTo(1, 0.3f).Delay(0.2f).OnEnd(ResetCheckMarkColor);
    }

    public void SetCheckMarkAlpha(float alpha) => CheckMarkImage?.Color = CheckMarkImage.Color.WithAlpha(alpha);

    public void ResetCheckMarkColor() => SetCheckMarkAlpha(1);

    public void ResetCheckMarkScaleAndActivateFx()
    {
        CheckMarkImage?.Object.LocalScale = Vector3.One;
        AudioLocator.GetAudio().PlaySound(SoundId.Drums);
        CheckMarkImageScaleFx?.SetActive(true);
    }

    private static string Describe(IABItem item)
    {
        string title = Helpers.GetLocalizedString(item.ProductID + ".Title");
        if (!IABController.Instance.IsHeroPackage(item))
            return title;
        bool isHeroine = item.ProductID.Contains("freya", StringComparison.Ordinal);
        return Texts
            .Get(isHeroine ? "DailyReward.Day7.Description2" : "DailyReward.Day7.Description")
            .Replace("[name]", title);
    }
}
