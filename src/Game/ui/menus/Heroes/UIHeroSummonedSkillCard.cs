/*
 * Keeps the slot in step with the nation's current hero. Enabling, a change of hero and the end of
 * a hero's timer all lead to Show, which fills the card through InitSkillCard and then lets
 * SetTimer switch between the hero's objects and the empty slot's invitation. The invitation
 * pulses through one tween, held in pulseSequence, which is stopped before a new one starts, when
 * a hero fills the slot and on disabling.
 */
namespace Marchwyn.UI;

/// <summary>The slot of the player's hero: it fills at a summons, and empties when the rental ends.</summary>
public sealed class UIHeroSummonedSkillCard : UISkillCard
{
    private const float FadeSeconds = 0.25f;
    private const float PulseDelaySeconds = 2;
    private const float PulsePauseSeconds = 0.5f;
    private const float PulseScale = 1.2f;

    [PublicAPI]
    public static event Action? OnSummonHeroAnimationStarted;

    private Tween? pulseSequence;

    // shown with a hero
    public SceneObject SlotSkillCardObjects { get; set; }
    public SceneObject? SlotSkillCardTopObjects { get; set; }

    /// <summary>Shown while the slot is empty.</summary>
    public SceneObject? SlotSkillCardSummonHeroTopObjects { get; set; }

    /// <summary>Hidden for a permanent hero.</summary>
    public SceneObject? SlotSkillCardSummonHeroTimerObjects { get; set; }
    public Text? SlotSkillCardSummonText { get; set; }
    public SceneObject? SlotSkillCardAppearFx { get; set; }
    public Text? SlotSkillCardHeroTitleText { get; set; }
    public Color ColorSummonHero { get; set; } = new(1, 0.5f, 0);

    public Hero.HeroIds CurrentHero { get; private set; } = Hero.HeroIds.None;

    public void InitSkillCard(Hero.HeroIds hero)
    {
        CurrentHero = hero;
        // For None the stars are drawn with a count of 1, and the portrait is left as the last
        // hero set it.
        HeroDisplay.ShowStars(Parts, hero == Hero.HeroIds.None ? 1 : HeroDisplay.CurrentStars);
        if (hero != Hero.HeroIds.None)
            HeroDisplay.ShowPortrait(Parts, SlotSkillCardHeroTitleText, hero);
    }

    public void SetTimer(Hero hero)
    {
        bool isEmpty = hero.Id == Hero.HeroIds.None;
        SlotSkillCardObjects.SetActive(!isEmpty);
        SlotSkillCardTopObjects?.SetActive(!isEmpty);
        SlotSkillCardSummonHeroTimerObjects?.SetActive(!hero.IapUnlocked);
        SlotSkillCardSummonHeroTopObjects?.SetActive(isEmpty);
        if (isEmpty)
            StartSummonHeroAnimation(withAudioEvent: false);
        else
            StopTweens();
    }

    public void SetAppearFx(bool activate) => SlotSkillCardAppearFx?.SetActive(activate);

    /// <summary>Lets the empty slot's invitation pulse.</summary>
    public void StartSummonHeroAnimation(bool withAudioEvent)
    {
        if (withAudioEvent)
            OnSummonHeroAnimationStarted?.Invoke();
        // Stopping first also restores size and color, so a pulse starts from the normal look and
        // two loops never run on the same text.
        StopTweens();
        if (SlotSkillCardSummonText is { } text)
            pulseSequence = AnimateProbabilityPulse(text).Loop().Delay(PulseDelaySeconds);
    }

    /// <summary>
    /// A tween that is stopped midway would leave the text enlarged and tinted, hence the return to
    /// scale 1 and white.
    /// </summary>
    public void StopTweens()
    {
        pulseSequence?.Stop();
        SlotSkillCardSummonText?.Object.LocalScale = Vector3.One;
        SlotSkillCardSummonText?.Color = Color.White;
    }

    protected override void Enabled()
    {
        Nation.OnCurrentHeroChanged += HandleOnCurrentHeroChanged;
        HeroTimer.OnHeroTimerEnded += HandleOnHeroTimerEnded;
        // The effect belongs to a hero who arrives while the card is enabled, not to one who is
        // already there.
        SetAppearFx(false);
        Show(HeroDisplay.CurrentHero);
    }

    protected override void Disabled()
    {
        StopTweens();
        Nation.OnCurrentHeroChanged -= HandleOnCurrentHeroChanged;
        HeroTimer.OnHeroTimerEnded -= HandleOnHeroTimerEnded;
    }

    /// <summary>
    /// Join runs the tint alongside the scaling, so one round takes 0.5 + 0.25 + 0.25 + 0.5 = 1.5
    /// seconds.
    /// </summary>
    private Sequence AnimateProbabilityPulse(Text text) =>
        Tweens
            .Sequence(this)
            .AppendPause(PulsePauseSeconds)
            .Append(text.Object.ScaleTo(PulseScale, FadeSeconds))
            .Join(text.ColorTo(ColorSummonHero, FadeSeconds))
            .Append(text.Object.ScaleTo(1, FadeSeconds))
            .Join(text.ColorTo(Color.White, FadeSeconds))
            .AppendPause(PulsePauseSeconds);

    private void Show(Hero hero)
    {
        InitSkillCard(hero.Id);
        SetTimer(hero);
    }

    private void HandleOnCurrentHeroChanged(Hero hero)
    {
        Show(hero);
        if (hero.Id == Hero.HeroIds.None)
            return;
        AppearCard();
        // Switching off first gives the effect a fresh activation even if it is still on from an
        // earlier summons.
        SetAppearFx(false);
        SetAppearFx(true);
        if (Parts.SkillCardSlotBackgroundImage is not { } slot)
            return;
        slot.Object.SetActive(true);
        slot.Color = Color.White.WithAlpha(0);
        slot.FadeTo(1, FadeSeconds);
    }

    /// <summary>
    /// The ended hero's id is not needed: the slot is emptied with the nation's NoneHero, and no
    /// appear effect plays.
    /// </summary>
    private void HandleOnHeroTimerEnded(Hero.HeroIds heroId) => Show(Player.Instance.CurrentNation.NoneHero);
}
