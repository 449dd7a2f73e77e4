namespace Marchwyn.UI;

/// <summary>The input of a card slot: a tap uses the skill, a hold opens the panel for swapping the card.</summary>
public sealed class UILongPressButton : Component
{
    private const float IndicatorOffset = 40;

    private UISkillButton? skillButton;
    private bool isPointerDown;
    private bool longPressTriggered;
    private bool isInTutorial;
    private float timePressStarted;

    public Image ImageLongPressIndicator { get; set; }

    /// <summary>The seconds of a hold. A shorter press is a tap.</summary>
    public float LongPressDelay { get; set; } = 0.6f;

    private float PressSeconds => Time.Now - timePressStarted;

    /// <summary>The tutorial is asking the player to fill this slot.</summary>
    private bool IsTutorialTarget =>
        TutorialController.Instance.CurrentDialogIndex switch
        {
            TutorialDialogs.HoldLeftButton => true,
            TutorialDialogs.HoldRightButton => skillButton is null,
            _ => false,
        };

    public void OnPress()
    {
        if (isInTutorial && IsTutorialTarget)
            GUIController.Instance.ShowSkillQuickEquip(ActiveSkillType.None);
        else
            skillButton?.UseButton();
    }

    public void OnLongPress()
    {
        longPressTriggered = true;
        if (!UIQuickEquipActiveSkill.IsAllowed)
            return;
        GUIController.Instance.ShowSkillQuickEquip(skillButton?.SkillButtonType ?? ActiveSkillType.None);
        AnalyticsController.Instance.LogEvent("QuickEquipUsed");
        AnalyticsController.Instance.QuickEquipUseCounter++;
    }

    // an empty slot has none
    protected override void Created() => skillButton = GetInParents<UISkillButton>();

    protected override void Enabled()
    {
        bool isOnRight = Object.Rect.Anchor.Min.X > 0.5f;
        var indicator = ImageLongPressIndicator;
        indicator.Fill = 0;
        indicator.Object.LocalScale = Vector3.One;
        indicator.FillFrom = isOnRight ? FillFrom.Clockwise : FillFrom.CounterClockwise;
        indicator.Rect.At = indicator.Rect.At with { X = isOnRight ? -IndicatorOffset : IndicatorOffset };
        indicator.Sprite = AtlasManager.FindHudSprite(isOnRight ? "LongPressIndicatorRight" : "LongPressIndicatorLeft");
        isInTutorial = TutorialController.Instance.IsInTutorial;
    }

    protected override void Disabled()
    {
        EndPress();
        longPressTriggered = false;
    }

    protected override void Frame()
    {
        if (!isPointerDown || longPressTriggered || (isInTutorial && !IsTutorialTarget))
            return;
        bool isHold = PressSeconds > LongPressDelay;
        ImageLongPressIndicator.Fill = isHold ? 0 : PressSeconds / LongPressDelay;
        if (isHold)
            OnLongPress();
    }

    protected override void PointerPressed(PointerEvent pointer)
    {
        timePressStarted = Time.Now;
        isPointerDown = true;
        longPressTriggered = false;
    }

    protected override void PointerReleased(PointerEvent pointer) => EndPress();

    /// <summary>Only a release over the button is a click, so a press can be called off by dragging it away.</summary>
    protected override void PointerClicked(PointerEvent pointer)
    {
        if (!longPressTriggered)
            OnPress();
    }

    protected override void PointerLeft(PointerEvent pointer) => EndPress();

    private void EndPress()
    {
        isPointerDown = false;
        ImageLongPressIndicator.Fill = 0;
    }
}
