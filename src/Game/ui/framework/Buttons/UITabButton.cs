/*
 * Sizes a tab from the width of its row and follows the tab's toggle. Created measures the row
 * once and stores both sizes, which Select and ShowState then share: Select animates to the new
 * state and announces a selection, while ShowState jumps there silently.
 */
namespace Marchwyn.UI;

/// <summary>A tab in a row. While its toggle is on it is twice as wide as the others, and shows its text.</summary>
public class UITabButton : Component
{
    public enum TabType
    {
        SkillCard,
        Hero,
        Treasure,
        Potion,
        NonRewardedQuests,
        RewardedQuests,
    }

    private const float ResizeSeconds = 0.25f;
    private const float ContentDelaySeconds = 0.1f;
    private const float ContentSeconds = 0.15f;
    private const float RaisedIconY = 20;

    public static event Action? OnTabButtonClicked;

    private Text? text;
    private Vector2 selectedSize;
    private Vector2 unSelectedSize;

    public TabType Type { get; set; }
    public Rect? IconRectTransform { get; set; }

    protected Toggle Toggle { get; private set; }

    public virtual void Select(bool select)
    {
        Object.Rect.SizeTo(select ? selectedSize : unSelectedSize, ResizeSeconds);
        // Text and icon start 0.1 s late and take 0.15 s, so they end together with the 0.25 s
        // resize.
        text?.FadeTo(select ? 1 : 0, ContentSeconds).Delay(ContentDelaySeconds);
        IconRectTransform?.MoveAxisTo(1, select ? RaisedIconY : 0, ContentSeconds).Delay(ContentDelaySeconds);
        if (select)
            OnTabButtonClicked?.Invoke();
    }

    protected override void Created()
    {
        Toggle = Object.GetRequired<Toggle>();
        // Select is virtual, so an override in a subclass is what the toggle calls.
        Toggle.Changed += Select;
        text = GetInChildren<Text>();
        var row = Object.Parent ?? Object;
        var rowSize = row.Rect.Max - row.Rect.Min;
        // The extra unit pays for the double width of the selected tab: a row 1000 wide with 4
        // tabs gives 1000 / 5 = 200, so three tabs of 200 and one of 400 fill it. Beyond the
        // limits of 50 and 240 the tabs no longer match the row exactly.
        float unit = Math.Clamp(MathF.Round(MathF.Abs(rowSize.X / (row.ChildCount + 1))), 50, 240);
        unSelectedSize = new Vector2(unit, rowSize.Y);
        selectedSize = new Vector2(2 * unit, rowSize.Y);
        ShowState();
    }

    /// <summary>Follows the toggle at once, after code has set it.</summary>
    public void ShowState()
    {
        Object.Rect.Size = Toggle.IsOn ? selectedSize : unSelectedSize;
        text?.Color = text.Color.WithAlpha(Toggle.IsOn ? 1 : 0);
        IconRectTransform?.At = IconRectTransform.At with { Y = Toggle.IsOn ? RaisedIconY : 0 };
    }
}
