namespace Marchwyn.UI;

/// <summary>Shows who defeated the player's army, and enables the respawn button after a countdown.</summary>
public sealed class UIKilledBy : Component
{
    private const float MoveInDuration = 0.5f;
    private const float StartPositionOffset = 300;
    private const int CountFrom = 3;
    private const float AfterMatchSeconds = 1;

    private static readonly Color ActiveButtonTextColor = Color.White;
    private static readonly Color InactiveButtonTextColor = new(0.8f, 0.8f, 0.8f);

    private Tween? leftMoveInTweener;
    private Tween? lowerMoveInTweener;
    private Tween? buttonTextTweener;
    private Tween? fillTweener;

    // the blocks that slide in from the left and from below
    public Rect LeftRectTransform { get; set; }
    public Rect LowerRectTransform { get; set; }

    public UIPrestigeLevel EnemyPrestigeLevel { get; set; }
    public Text EnemyNameText { get; set; }
    public UISelectedSkillCard EnemySkillCard1 { get; set; }
    public UISelectedSkillCard EnemySkillCard2 { get; set; }
    public UIHeroSkillCard EnemyHeroSkillCard { get; set; }

    /// <summary>Holds the three cards; hidden for a killer who has none.</summary>
    public SceneObject CardsPanel { get; set; }
    public SceneObject LeaveButton { get; set; }
    public Button RespawnButton { get; set; }
    public Text RespawnButtonText { get; set; }

    /// <summary>The button's own face, which fills it during the countdown.</summary>
    public Image CountdownFill { get; set; }

    /// <summary>Stands before the countdown's digit.</summary>
    public Text CountdownLabel { get; set; }

    /// <summary>Says why the player has to watch, and how long.</summary>
    public SceneObject WhyOut { get; set; }
    public UIShowEmojiReactionButtons UiShowEmojiReactionButtons { get; set; }

    /// <param name="name">Null if the killer had left before the kill was heard of.</param>
    /// <param name="killer">Null for a bot.</param>
    /// <param name="killerArmy">Null if it has left the match since.</param>
    public void Init(string? name, RoomPlayer? killer, SwarmGroupController? killerArmy)
    {
        if (killer is null)
            EnemyPrestigeLevel.InitBot(name ?? "");
        else
            EnemyPrestigeLevel.InitEnemy(killer);
        EnemyPrestigeLevel.TextPlayerLevel?.Object.SetActive(name is not null);
        EnemyNameText.Value = Helpers.GetPlayerNameWithoutId(name) ?? Helpers.GetLocalizedString("KilledBy.Gone");
        ShowCards(killerArmy);
        ReInit();
    }

    /// <summary>Replays the screen with the killer that it already shows.</summary>
    public void ReInit()
    {
        StopRoutines();
        KillTweens();
        LeftRectTransform.At = LeftRectTransform.At with { X = -StartPositionOffset };
        LowerRectTransform.At = LowerRectTransform.At with { Y = -StartPositionOffset };
        LeaveButton.SetActive(!TutorialController.Instance.IsInTutorialMatch);
        RespawnButton.IsInteractable = false;
        RespawnButtonText.Color = InactiveButtonTextColor;
        RespawnButtonText.Object.LocalScale = Vector3.One;
        ShowButtonLabel();
        CountdownLabel.Object.SetActive(true);
        CountdownFill.Object.SetActive(true);
        CountdownFill.Fill = 0;
        UiShowEmojiReactionButtons.Object.SetActive(true);
        UiShowEmojiReactionButtons.Init(false);
        StartRoutine(PlayAnimationSequence());
        StartRoutine(ReturnForLastWinner());
    }

    public void ActionOnRespawnClicked()
    {
        GUIController.Instance.StartRespawn();
        AnalyticsController.Instance.RevengeCounter++;
    }

    public void ActionOnLeaveClicked() => GuiGame.Instance.OrNull()?.ActionLeaveGameClick();

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionChanged += ShowButtonLabel;
        LatePressGuard.HandleOpened();
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionChanged -= ShowButtonLabel;
        // a click elsewhere is the first order to the army that is back
        LatePressGuard.HandleClosed(LatePressGuard.AimRadius);
        KillTweens();
    }

    /// <summary>The next mission begins before the countdown ends, and may be one without respawns.</summary>
    private static bool IsNextMissionClose
    {
        get
        {
            var missions = LiveMissionController.Instance;
            return missions.IsCheckNextMissionStartTimerRunning
                && missions.GetTimeTillNextLiveMission().TotalSeconds <= CountFrom + 1;
        }
    }

    private static void ShowCard(UISelectedSkillCard card, ActiveSkill? skill)
    {
        card.Object.SetActive(skill is not null);
        if (skill is null)
            return;
        // the record is the local player's own, with his wear
        var copy = skill.GetActiveSkillData().CopyForDisplay();
        // a card above the local player's level would show only its padlock
        copy.UnlockLevel = 0;
        card.InitSkillCard(copy, true);
    }

    private void ShowCards(SwarmGroupController? killerArmy)
    {
        var skills = killerArmy?.GetActiveSkills() ?? [];
        var hero = killerArmy?.GetActiveHeroId() ?? Hero.HeroIds.None;
        bool hasHero = hero != Hero.HeroIds.None;
        CardsPanel.SetActive(hasHero || skills.Count > 0);
        ShowCard(EnemySkillCard1, skills.ElementAtOrDefault(0));
        ShowCard(EnemySkillCard2, skills.ElementAtOrDefault(1));
        EnemyHeroSkillCard.Object.SetActive(hasHero);
        if (!hasHero)
            return;
        EnemyHeroSkillCard.InitSkillCard(hero, false);
        EnemyHeroSkillCard.SetStars(killerArmy!.HeroStars); // it has a hero
    }

    /// <summary>In a mission without respawns the button leads back to the HUD, without an army.</summary>
    private void ShowButtonLabel()
    {
        bool returns = LiveMissionController.Instance.Rules.AllowsRespawn;
        CountdownLabel.Term =
            !returns ? "KilledBy.WatchIn"
            : IsNextMissionClose ? "KilledBy.ReadyIn"
            : "KilledBy.BackIn";
        WhyOut.SetActive(!returns);
        if (RespawnButton.IsInteractable)
            RespawnButtonText.Value = Helpers.GetLocalizedString(returns ? "Button.Respawn" : "KilledBy.Watch");
    }

    private void KillTweens()
    {
        leftMoveInTweener?.Stop();
        lowerMoveInTweener?.Stop();
        buttonTextTweener?.Stop();
        fillTweener?.Stop();
    }

    /// <summary>The HUD names the winner of the last mission, and the match ends a few seconds later.</summary>
    private static IEnumerator<Wait> ReturnForLastWinner()
    {
        while (!LiveMissionController.Instance.IsMatchOver)
            yield return Wait.NextFrame;
        yield return Wait.Seconds(AfterMatchSeconds);
        if (!GameController.Instance.GameCanceled)
            GUIController.Instance.StartRespawn();
    }

    private IEnumerator<Wait> PlayAnimationSequence()
    {
        leftMoveInTweener = LeftRectTransform.MoveAxisTo(0, 0, MoveInDuration).Ease(Ease.OutSine);
        lowerMoveInTweener = LowerRectTransform.MoveAxisTo(1, 0, MoveInDuration).Ease(Ease.OutSine);
        RespawnButtonText.Value = $"{CountFrom}";
        fillTweener = CountdownFill.FillTo(1, CountFrom + 1).Ease(Ease.Linear);
        yield return Wait.Seconds(1);
        for (int secondsLeft = CountFrom; secondsLeft > 0; secondsLeft--)
        {
            RespawnButtonText.Value = $"{secondsLeft}";
            yield return Wait.Seconds(1);
        }
        CountdownLabel.Object.SetActive(false);
        CountdownFill.Object.SetActive(false);
        RespawnButtonText.Color = ActiveButtonTextColor;
        RespawnButton.IsInteractable = true;
        ShowButtonLabel();
        buttonTextTweener = RespawnButtonText.Object.ScaleTo(1.2f, 1).Ease(Ease.InOutSine).Loop(pingPong: true);
        if (SwarmGroupController.Instance.OrNull()?.AiVision is { Status: AiVision.AiStatus.On })
            GUIController.Instance.StartRespawn();
    }
}
