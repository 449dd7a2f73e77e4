namespace Marchwyn.UI;

/// <summary>
/// The parts of a card's layout, which all kinds of <see cref="UISkillCard"/> on the same object use. A layout names
/// only those that it has.
/// </summary>
public sealed class SkillCardParts : Component
{
    /// <summary>What the animations scale and turn; without it there are none.</summary>
    public SceneObject? SkillCardAnimationParent { get; set; }
    public Image SkillCardIconImage { get; set; }
    public Image? SkillCardBackgroundIconImage { get; set; }
    public Image SkillCardWhiteFlashImage { get; set; }
    public Image? SkillCardSlotBackgroundImage { get; set; }
    public Image? SkillCardAmountBackgroundImage { get; set; }
    public Text? SkillCardAmountText { get; set; }
    public Button? SkillCardAddButton { get; set; }
    public CardLook? Look { get; set; }

    /// <summary>The front of the card, hidden while it is locked.</summary>
    public SceneObject? SkillCardObjects { get; set; }
    public Image? SkillCardBacksideRibbonImage { get; set; }
    public Image? SkillCardBacksideBackgroundImage { get; set; }
    public UILevelLock? UiLevelLock { get; set; }
    public SceneObject? EpicSkillCardEffectFrameObject { get; set; }

    public Image? SelectedSkillCardHealthBar { get; set; }
    public Image? SelectedSkillCardHealthbarBackground { get; set; }

    /// <summary>Asks for a repair.</summary>
    public SceneObject? WornMark { get; set; }

    public SceneObject? UpgradingGo { get; set; }
    public Image? ImageUpgradeTimer { get; set; }
    public Text? UpgradeTimerText { get; set; }
    public Image? UpgradeProgressBar { get; set; }

    public SceneObject? GoIsNewBadge { get; set; }
    public SceneObject? EquippedMark { get; set; }

    /// <summary>The parent of the badge and the mark.</summary>
    public SceneObject? Marks { get; set; }

    // for screens on which these would only distract
    public bool ShowsAmount { get; set; } = true;
    public bool ShowsMarks { get; set; } = true;

    /// <summary>Decorations that take the same tint as the amount.</summary>
    public List<Image> TintedImages { get; set; } = [];

    /// <summary>The tint of a usable card.</summary>
    public Color ActivatedIconColor { get; set; } = Color.White;

    /// <summary>The tint of a card that is disabled, or of which no copy is left.</summary>
    public Color DeactivatedIconColor { get; set; } = new(0, 1, 1);

    /// <summary>Tints the icon and the frame.</summary>
    public void TintPicture(bool isActivated)
    {
        var tint = GetTint(isActivated);
        SkillCardIconImage.Color = tint;
        SkillCardBackgroundIconImage?.Color = tint;
        Look?.SetTint(tint);
    }

    /// <summary>Tints the amount and the health bar.</summary>
    public void TintStock(bool isActivated)
    {
        var tint = GetTint(isActivated);
        SkillCardAmountBackgroundImage?.Color = tint;
        TintedImages.ForEach(image => image.Color = tint);
        TintHealth(isActivated);
    }

    public void TintHealth(bool isActivated)
    {
        SelectedSkillCardHealthBar?.Color = GetTint(isActivated);
        SelectedSkillCardHealthbarBackground?.Color = GetTint(isActivated);
    }

    public void TintBack(bool isActivated)
    {
        SkillCardBacksideBackgroundImage?.Color = GetTint(isActivated);
        SkillCardBacksideRibbonImage?.Color = GetTint(isActivated);
    }

    protected override void Created()
    {
        SkillCardAmountBackgroundImage?.Object.SetActive(ShowsAmount);
        Marks?.SetActive(ShowsMarks);
        foreach (var image in Object.GetAllInChildren<Image>(includeInactive: true))
            image.Magnification = Math.Max(Object.LocalScale.X, 1);
    }

    private Color GetTint(bool isActivated) => isActivated ? ActivatedIconColor : DeactivatedIconColor;
}
