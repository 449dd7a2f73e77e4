/*
 * Mirrors one skill on its button and passes presses on to the local army. The skill's events
 * arrive in HandleOnSkillStateChanged, which picks EnableButton, StartCoolDown or DisableButton;
 * these set both the View and CurrentActiveSkillState. Enabled rereads the skill, and Frame
 * watches for a changed record and for the key. Subclasses choose another skill through GetSkill
 * and add to the state methods. An override of Created or Destroyed must call its base, which
 * holds the subscriptions.
 */
namespace Marchwyn.UI;

/// <summary>
/// The button of one skill. It asks the local army to use the skill, and mirrors the state that the skill reports.
/// </summary>
public abstract class UISkillButton(ActiveSkillType skillButtonType) : Component
{
    private const float XpFlightSeconds = 1.5f;

    public delegate void OnSkillButtonEnabledHandler(ActiveSkillType skillButtonType);

    [PublicAPI]
    public static event OnSkillButtonEnabledHandler? OnSkillButtonEnabled;

    private SkillButtonView? view;
    /// <summary>
    /// The record that ShowRecord drew last. Frame compares the army's record with it, so the stars
    /// and icon are redrawn only after a change.
    /// </summary>
    private ActiveSkillData? shownRecord;

    public ActiveSkillType SkillButtonType => skillButtonType;

    /// <summary>
    /// CanUse is also what Enabled falls back to when there is no army or the army lacks this
    /// skill.
    /// </summary>
    public ActiveSkillState CurrentActiveSkillState { get; private set; } = ActiveSkillState.CanUse;

    /// <summary>The seconds of the next cooldown display.</summary>
    public float CoolDown { get; protected set; }

    /// <summary>The key that uses the skill.</summary>
    public string? KeyCode { get; private set; }

    // every button's template has one
    public SkillButtonView View => view ??= GetInChildren<SkillButtonView>(includeInactive: true)!;

    protected static SwarmGroupController? Army => SwarmGroupController.Instance.OrNull();

    protected bool IsReady => CurrentActiveSkillState == ActiveSkillState.CanUse;

    private UISkillButtonController Controller => GetInParents<UISkillButtonController>()!; // all are below it

    /// <summary>The record of the chosen hero's skill; null without a hero.</summary>
    public static ActiveSkillData? GetChosenHeroSkill() =>
        Player.Instance.CurrentNation.GetCurrentHero() is { Id: not Hero.HeroIds.None } hero
            ? SkillCardController.Instance.GetHeroSkillDataById(hero.GetActiveHeroSkillDataId())
            : null;

    /// <summary>Uses the card. Only a use that the army accepts earns experience.</summary>
    public virtual void UseButton()
    {
        // the use may break the card
        int stars = GetSkillStars();
        // Comparing with true also covers a missing army: the call then yields null, which counts
        // as a refused use.
        if (Army?.UseActiveSkill(SkillButtonType, null) == true)
            GrantExperience(stars);
    }

    [PublicAPI]
    public ActiveSkillType GetActiveSkillType() => SkillButtonType;

    /// <summary>
    /// Gives 0 when there is no army or it doesn't hold this skill.
    /// </summary>
    public int GetSkillStars() => Army?.GetActiveSkill(SkillButtonType)?.GetActiveSkillData().Stars ?? 0;

    public void SetKeyCode(string key)
    {
        KeyCode = key;
        View.KeyText.Value = key.ToUpperInvariant();
    }

    /// <summary>Plays the pop-in of a button that was just activated.</summary>
    public void Show()
    {
        // Running EnableButton on a ready button raises OnSkillButtonEnabled without a flash,
        // because the state isn't CoolDown. A button in another state keeps its look.
        if (IsReady)
            EnableButton();
        View.PopIn();
    }

    public void Hide() => Object.SetActive(false);

    // subscribed for the whole life, so that a hidden button keeps mirroring its skill
    protected override void Created()
    {
        ActiveSkill.OnSkillStateChanged += HandleOnSkillStateChanged;
        SkillCardController.OnSkillCardHealthChanged += HandleOnSkillCardHealthChanged;
        UISkillButtonController.OnResetSkillButton += HandleOnResetSkillButton;
        TerrorGoat.OnTerrorGoatStateChanged += HandleOnTerrorGoatStateChanged;
    }

    protected override void Destroyed()
    {
        ActiveSkill.OnSkillStateChanged -= HandleOnSkillStateChanged;
        SkillCardController.OnSkillCardHealthChanged -= HandleOnSkillCardHealthChanged;
        UISkillButtonController.OnResetSkillButton -= HandleOnResetSkillButton;
        TerrorGoat.OnTerrorGoatStateChanged -= HandleOnTerrorGoatStateChanged;
    }

    protected override void Enabled()
    {
        View.ResetAnimations();
        View.StopCoolDownDisplay();
        var skill = GetSkill();
        // Without a skill, a hero button still shows the stars of the chosen hero's record, while
        // a card button gets null and is drawn with one star.
        ShowRecord(skill?.GetActiveSkillData() ?? GetRecordBeforeSpawn());
        // Set directly and not through EnableButton, so that activating the object raises no
        // OnSkillButtonEnabled; Show does that for a ready button.
        CurrentActiveSkillState = skill?.SkillState ?? ActiveSkillState.CanUse;
        if (CurrentActiveSkillState == ActiveSkillState.NotUsable)
            DisableButton();
    }

    protected override void Disabled()
    {
        View.ResetAnimations();
        View.StopCoolDownDisplay();
    }

    protected override void Frame()
    {
        // a live mission lends the army a better card, and takes it back
        if (GetSkill()?.GetActiveSkillData() is { } record && record != shownRecord)
            ShowRecord(record);
        // A key pressed during a cooldown is dropped, not kept for later.
        if (KeyCode is null || !IsReady || !World.Current.Input.WasKeyPressed(KeyCode))
            return;
        // the tutorial expects the skill only after the dialog that asks for it
        if (!ZurazUIDialog.IsShown || ZurazUIDialog.Instance.TryCloseFor(View.Object))
            UseButton();
    }

    /// <summary>
    /// The hero buttons override this to read the army's hero skill. Null means that there is no
    /// army or no such skill.
    /// </summary>
    protected virtual ActiveSkill? GetSkill() => Army?.GetActiveSkill(SkillButtonType);

    /// <summary>What the button shows while there is no army.</summary>
    protected virtual ActiveSkillData? GetRecordBeforeSpawn() => null;

    protected virtual void EnableButton()
    {
        // Must be tested before the state is overwritten below: only a button that comes out of a
        // cooldown flashes.
        if (CurrentActiveSkillState == ActiveSkillState.CoolDown)
            View.Flash();
        View.ShowUsable(true);
        // Raised before the state changes, so a listener that reads CurrentActiveSkillState still
        // sees the previous one.
        OnSkillButtonEnabled?.Invoke(SkillButtonType);
        CurrentActiveSkillState = ActiveSkillState.CanUse;
    }

    protected virtual void StartCoolDown()
    {
        View.Flash();
        View.ShowCoolDown(CoolDown);
        InputController.Instance.ResetIdleTime();
        CurrentActiveSkillState = ActiveSkillState.CoolDown;
    }

    protected virtual void DisableButton()
    {
        View.ShowUsable(false);
        CurrentActiveSkillState = ActiveSkillState.NotUsable;
    }

    /// <summary>
    /// Empty, so that only a button with a goat mode has to override it; the subscription is made
    /// here for all buttons.
    /// </summary>
    protected virtual void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive) { }

    protected virtual void HandleOnSkillStateChanged(
        ActiveSkillType activeSkillType,
        ActiveSkillState activeSkillState,
        float activeSkillCoolDown
    )
    {
        if (activeSkillType != SkillButtonType)
            return;
        // Stored before the branches, because StartCoolDown takes the length of its display from
        // it.
        CoolDown = activeSkillCoolDown;
        if (activeSkillState == ActiveSkillState.CanUse)
            EnableButton();
        else if (activeSkillState == ActiveSkillState.CoolDown)
            StartCoolDown();
        else if (activeSkillState == ActiveSkillState.NotUsable)
            DisableButton();
    }

    protected void GrantExperience(int stars)
    {
        if (GameController.Instance.GameCanceled)
            return;
        var position = View.Object.Position;
        SkillButtonView.ShowEffect(FXPool.PoolType.SkillXP, Controller.Object, position);
        // The experience grows with the stars: if the balancing factor were 5, a card with 3 stars
        // would earn 15, and 0 stars would earn nothing.
        var reward = new Reward(RewardType.XP, stars * Balancing.Instance.XpForSkillUsageMultipliedWithStars, "");
        // Without an icon template or a target on the level bar nothing can fly, so the reward is
        // added at once.
        if (Controller is not { XpIconTemplate: { } template, LevelBarEndPos: { } target })
        {
            Player.Instance.AddReward(reward);
            return;
        }
        // The delay equals the icon's flight time, so the experience counts when the icon reaches
        // the level bar.
        Player.Instance.AddRewardDelayed(reward, XpFlightSeconds);
        var icon = template.Create(parent: GUIController.Instance.Object);
        icon.Position = position;
        icon.GetRequired<UIRewardAnimation>().InitAnimation(target.Position, XpFlightSeconds, true, 1, false);
    }

    private void ShowRecord(ActiveSkillData? record)
    {
        shownRecord = record;
        // A missing record and one with 0 stars are both drawn with one star, as Max(0, 1) is 1. A
        // missing record is never epic.
        View.ShowStars(Math.Max(record?.Stars ?? 1, 1), record?.IsEpicSkill() == true);
        // Hero buttons stop here, since the card icon and the health bar belong to cards only.
        if (record is null || this is UIHeroSkillButton)
            return;
        View.NormalImage.Sprite = CardLook.FindIcon(SkillButtonType, record.Stars);
        // Goes through the event handler, so a new record with more health than the last one shown
        // also plays the healing effect on an active button.
        HandleOnSkillCardHealthChanged(record);
    }

    /// <summary>
    /// Makes the button ready whatever state it was in; one in cooldown also flashes.
    /// </summary>
    private void HandleOnResetSkillButton() => EnableButton();

    private void HandleOnSkillCardHealthChanged(ActiveSkillData activeSkillData)
    {
        // The order matters: ShowHealth updates the bar and must run before the IsActive test, so
        // that a hidden button keeps its bar current and only skips the effect.
        if (activeSkillData.SkillType == SkillButtonType && View.ShowHealth(activeSkillData) && Object.IsActive)
            // only a health bar can rise
            SkillButtonView.ShowEffect(
                FXPool.PoolType.SkillHealthFx,
                Controller.Object,
                View.SkillHealthBarImage!.Object.Position
            );
    }
}
