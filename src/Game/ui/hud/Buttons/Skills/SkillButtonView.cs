namespace Marchwyn.UI;

/// <summary>The widgets of a skill button and their animations. <see cref="UISkillButton"/> drives it.</summary>
public sealed class SkillButtonView : Component
{
    private const float TintSeconds = 0.25f;
    private const float UnusableGrey = 0.55f;
    private const float HealSeconds = 0.2f;
    private const float FlashSeconds = 0.35f;

    // the seconds change every frame, so their texts are built only once
    private static readonly string[] Tenths = [.. Enumerable.Range(0, 11).Select(i => $"{i / 10f:F1}")];
    private static readonly string[] Seconds = [.. Enumerable.Range(0, 100).Select(i => $"{i:N0}")];

    private Tween? tintTween;
    private Tween? coolDownTween;
    private Tween? buttonTransformTweener;
    private Tween? healthTween;
    private Routine? popIn;
    private float skillHealth = 1;

    public Button Button { get; set; }
    public Image BgImage { get; set; }
    public Image FrameImage { get; set; }

    /// <summary>The skill's icon.</summary>
    public Image NormalImage { get; set; }

    /// <summary>The cooldown overlay.</summary>
    public Image FillImage { get; set; }

    public Text CoolDownTimerText { get; set; }
    public Text KeyText { get; set; }

    /// <summary>Replaces the icon while the skill is aimed.</summary>
    public Image CancelImage { get; set; }

    /// <summary>A glow that spreads when the skill is used, and when it is ready again.</summary>
    public Image ButtonPressFxObject { get; set; }

    // only cards have these
    public Image? SkillHealthBarImage { get; set; }
    public Image? SkillHealthBarBackgroundImage { get; set; }
    public Image? SkillEpicFrameImage { get; set; }

    /// <summary>Plays a pooled effect in the HUD.</summary>
    public static SceneObject? ShowEffect(FXPool.PoolType type, SceneObject parent, Vector3 position)
    {
        if (FXPool.Instance.OrNull()?.GetPooledObject(type) is not { } effect)
            return null;
        effect.SetParent(parent, keepWorldPose: false);
        effect.Position = position;
        // effects are authored in world units, the HUD in pixels
        effect.LocalScale = new Vector3(Canvas.PixelsPerUnit);
        effect.SetActive(true);
        return effect;
    }

    public static Sprite? GetHealthBarFillSprite(int healthPercent) =>
        AtlasManager.FindHudSprite(UISkillCard.GetHealthBarSpriteName(healthPercent));

    public void ShowStars(int stars, bool isEpicCard)
    {
        BgImage.Sprite = AtlasManager.FindHudSprite($"Button_ActiveSkill_{stars}");
        FrameImage.Sprite = AtlasManager.FindHudSprite($"SkillCardBackground_{stars}");
        SkillEpicFrameImage?.Object.SetActive(isEpicCard);
    }

    /// <summary>Sets the health bar; true when the health has risen.</summary>
    public bool ShowHealth(ActiveSkillData card)
    {
        if (SkillHealthBarImage is not { } bar)
            return false;
        float health = card.GetCurrentHealthProgress();
        bool hasRisen = health > skillHealth;
        skillHealth = health;
        bar.Sprite = GetHealthBarFillSprite((int)MathF.Round(health * 100));
        healthTween?.Stop();
        if (hasRisen)
            healthTween = bar.FillTo(health, HealSeconds).Ease(Ease.Linear);
        else
            bar.Fill = health;
        SkillHealthBarBackgroundImage?.Sprite = AtlasManager.FindHudSprite($"ActiveSkillHealthBar_{card.Stars}");
        return hasRisen;
    }

    /// <summary>Ends a running cooldown display. An unusable button is grey and fully covered.</summary>
    public void ShowUsable(bool isUsable)
    {
        coolDownTween?.Stop();
        HideCoolDownTimer();
        Button.IsEnabled = isUsable;
        FillImage.Fill = 1;
        FillImage.Object.SetActive(!isUsable);
        tintTween?.Stop();
        tintTween = Tweens.Number(NormalImage.Grey, isUsable ? 0 : UnusableGrey, TintSeconds, SetGrey, this);
    }

    public void ShowCoolDown(float seconds)
    {
        ShowUsable(false);
        CoolDownTimerText.Object.SetActive(true);
        AnimateCoolDownTimer(seconds);
        coolDownTween = Tweens
            .Number(
                1,
                0,
                seconds,
                fraction =>
                {
                    FillImage.Fill = fraction;
                    AnimateCoolDownTimer(fraction * seconds);
                },
                this
            )
            .Ease(Ease.Linear)
            .OnEnd(HideCoolDownTimer);
    }

    public void Flash()
    {
        var glow = ButtonPressFxObject;
        Tweens.Stop(glow);
        Tweens.Stop(glow.Object);
        glow.Object.SetActive(true);
        glow.Object.LocalScale = Vector3.One;
        glow.Object.ScaleTo(1.5f, FlashSeconds);
        glow.Color = Color.White;
        glow.FadeTo(0, FlashSeconds).Ease(Ease.InQuad).OnEnd(DeactivateButtonPressFxObject);
    }

    public void DeactivateButtonPressFxObject() => ButtonPressFxObject.Object.SetActive(false);

    public void PopIn()
    {
        ResetAnimations();
        if (Object.IsActive)
            popIn = StartRoutine(AnimateIn());
    }

    /// <summary>Stops the cooldown display where it is.</summary>
    public void StopCoolDownDisplay()
    {
        coolDownTween?.Stop();
        HideCoolDownTimer();
    }

    /// <summary>Ends the pop-in and returns the button to its normal pose.</summary>
    public void ResetAnimations()
    {
        popIn?.Stop();
        buttonTransformTweener?.Stop();
        Object.LocalScale = Vector3.One;
        Object.LocalRotation = Quaternion.Identity;
    }

    private IEnumerator<Wait> AnimateIn()
    {
        Object.LocalScale = new Vector3(0.01f);
        yield return Wait.For(buttonTransformTweener = Object.ScaleTo(1.25f, 0.3f).Ease(Ease.OutSine));
        yield return Wait.For(buttonTransformTweener = Object.ShakeRotation(new Vector3(0, 0, 10), 0.4f));
        yield return Wait.For(buttonTransformTweener = Object.ScaleTo(1, 0.1f).Ease(Ease.InSine));
    }

    private void AnimateCoolDownTimer(float seconds)
    {
        int whole = (int)MathF.Round(seconds);
        CoolDownTimerText.Value =
            seconds < 1 ? Tenths[(int)MathF.Round(MathF.Max(seconds, 0) * 10)]
            : whole < Seconds.Length ? Seconds[whole]
            : $"{whole:N0}";
    }

    private void HideCoolDownTimer() => CoolDownTimerText.Object.SetActive(false);

    // the health bar keeps its colour, because the card has just been worn
    private void SetGrey(float amount) => NormalImage.Grey = BgImage.Grey = FrameImage.Grey = amount;
}
