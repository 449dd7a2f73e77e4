/*
 * Ties an army to its object's life: what it sets up, listens to, reports while it runs and gives
 * back at the end. Created fetches the components and subscribes for the army's whole life, and
 * Destroyed undoes that. Enabled and Disabled frame the shorter subscriptions in the same way, so
 * a handler added in one has to be removed in its partner. FixedStep reports the army's centre,
 * and Frame its playing time.
 */
namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

public sealed partial class SwarmGroupController
{
    protected override void Created()
    {
        view = Object.Need<NetworkView>();
        center = new ArmyCenter(Object);
        // Needs the view, so it has to come after the line that fetches it.
        deathSequence = new DeathSequence(this, view, static isFocused => OnFocusOnDeathPosition?.Invoke(isFocused));
        networkSwarmGroup = Object.Need<NetworkSwarmGroup>();
        CurrentPowerUpManager = Object.Need<PowerUpManager>();
        // its waiting swarms hear of these, too, so they last as long as the army
        OnSwarmCreated += HandleOnUnitCreated;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        Multiplayer.Client.MasterChanged += OnMasterClientSwitched;
    }

    protected override void Enabled()
    {
        // Each enabling starts with an empty list, so no swarm from an earlier use is carried
        // over.
        swarms = [];
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        SwarmsController.OnEnemyArmyCollision += HandleOnArmyCollision;
        SkillCardController.OnSkillCardBroken += HandleOnSkillCardBroken;
    }

    protected override void Disabled()
    {
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        SwarmsController.OnEnemyArmyCollision -= HandleOnArmyCollision;
        SkillCardController.OnSkillCardBroken -= HandleOnSkillCardBroken;
    }

    protected override void FixedStep()
    {
        // Read once, so that the indicator and the listeners get the same centre in a step.
        lastReportedGroupCenterPosition = GetGroupCenter();
        if (SwarmIndicatorController.Instance.Exists())
            indicatorReporter.Step(SwarmIndicatorController.Instance, this, lastReportedGroupCenterPosition);
        OnSwarmCenterUpdated?.Invoke(groupID, lastReportedGroupCenterPosition);
    }

    protected override void Frame()
    {
        if (TimeController.Instance.Exists() && TimeController.Instance.IsGameRunning)
            TimeController.Instance.ReportPlaytime(Time.Delta, isPlayerGroup);
    }

    /// <summary>Nobody takes aim in a pause.</summary>
    protected override void AppPaused(bool paused)
    {
        // Coming back from a pause changes nothing, and only the client that owns the army acts.
        if (!paused || !view.IsMine)
            return;
        if (currentSwarmState == SwarmState.RangeAttack)
            UseActiveSkill(ActiveSkillType.RangeAttack, null);
        if (currentSwarmState == SwarmState.HeroRangeAttack)
            UseHeroSkill(null);
    }

    protected override void Destroyed()
    {
        // The controllers may be gone before the army, for example when the whole scene is torn
        // down, hence the checks on them here and below.
        if (pooledAiBehaviourTree is not null && UnitCreator.Instance.Exists() && AiController.Instance.Exists())
            AiController.Instance.RepoolBehaviourTree(pooledAiBehaviourTree);
        SwarmIndicatorController.Instance.OrNull()?.DisableSwarmInidicator(groupID);
        if (swarmGroupAiController is { } bot)
            LeaderboardController.Instance.OrNull()?.RemoveBot(bot.BotPlayer);
        // Loops over a copy, so the list may change while swarms are being deactivated.
        foreach (var swarm in swarms.ToArray())
        {
            if (swarm.Exists() && swarm.IsVisible)
                swarm.DeactivateSwarm();
        }
        SetGroupHero(false);
        parkedBoids.ReleaseAll();
        EndMatchWithOwnArmy();
        NetworkController.Instance.OrNull()?.RegisterViewIdForDelayedRemove(view.ViewId);
        SwarmsController.Instance.OrNull()?.RemoveGroup(this);
        // These events are static: left subscribed, they would keep the destroyed army in memory
        // and go on calling it.
        OnSwarmCreated -= HandleOnUnitCreated;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        Multiplayer.Client.MasterChanged -= OnMasterClientSwitched;
    }

    /// <summary>Without his army the player has nothing left to do here.</summary>
    private void EndMatchWithOwnArmy()
    {
        if (
            isPlayerGroup
            && IsOwner()
            && TutorialController.Instance is { IsInTutorial: false }
            && GameController.Instance.Exists()
            && !GameController.Instance.GameCanceled
        )
            GameController.Instance.CancelGame(true, false);
    }

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon)
    {
        foreach (var swarm in swarms.ToArray())
            swarm.SetSwarmToRoundFinished();
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        // The setter does work even when the value stays the same, such as clearing SkillUses, so
        // only a real goat is changed back.
        if (IsGoldenGoat)
            IsGoldenGoat = false;
        // Done for each army, since the change back from the goat stops early if there are no
        // swarms or soldiers.
        SetSwordsActive(true);
    }
}
