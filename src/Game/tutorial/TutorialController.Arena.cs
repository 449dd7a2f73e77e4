namespace Marchwyn.Tutorial;

/// <summary>The script's hold on armies and tuning values, and the one way out of the arena.</summary>
public sealed partial class TutorialController
{
    private const int NoCard = -1;
    private const int CopiesOfLessonCards = 2;

    private static readonly int[] LessonCards =
    [
        (int)ActiveSkills.ActiveSkills.Dragon_Tier1,
        (int)ActiveSkills.ActiveSkills.Sword_Tier1,
    ];

    private readonly List<Routine> arenaRoutines = [];
    private bool isTuningChanged;
    private float maxIndiciatorDisplayDistancePreTutorial;
    private int maxBoidCountPreTutorial;
    private bool hideIndicatorOfSmallerPlayersPreTutorial;

    private static SwarmGroupController OwnArmy => SwarmGroupController.Instance;

    // the script asks only while the player has an army
    private SwarmGroupController Enemy => GetEnemySwarmGroup()!;

    private Vector3 ToEnemy => Enemy.GetGroupCenter() - OwnArmy.GetGroupCenter();

    public void KillBots()
    {
        foreach (var bot in GetBots())
            Multiplayer.Destroy(bot.Object);
    }

    /// <summary>The first bot, or else the player's army.</summary>
    public SwarmGroupController? GetEnemySwarmGroup() => GetBots().FirstOrDefault() ?? OwnArmy.OrNull();

    public SwarmGroupController? GetEnemySwarmGroupWithHeroId(Hero.HeroIds heroId) =>
        GetBots().Find(bot => bot.HeroId == heroId) ?? OwnArmy.OrNull();

    public void StopAndFocusAtOwnSwarm()
    {
        StopOwnArmy();
        CameraController.Instance.FollowSwarm(OwnArmy, true);
    }

    [PublicAPI]
    public void ZoomBackToSwarm() => CameraController.Instance.OverrideFollowSwarm(null);

    private static List<SwarmGroupController> GetBots() =>
        SwarmsController.Instance.GetAllSwarmGroups().FindAll(SwarmSpawnController.IsOwnBot);

    private static void StopOwnArmy() => OwnArmy.MoveToSwarmCenter(OwnArmy.GetGroupCenter());

    private static void FreezeArmies() => SwarmsController.Instance.DeactivateSwarmsLogicForTutorial();

    private static void ReleaseArmies() => SwarmsController.Instance.ActivateSwarmsForTutorialLogic();

    /// <summary>A routine that ends when the arena is left.</summary>
    private void StartArenaRoutine(IEnumerator<Wait> routine) => arenaRoutines.Add(StartRoutine(routine));

    /// <summary>Notes the tuning values that the script changes; only now are the server's among them.</summary>
    private void EnterArena()
    {
        ResetArena();
        var balancing = Balancing.Instance;
        maxIndiciatorDisplayDistancePreTutorial = balancing.MaxIndiciatorDisplayDistance;
        maxBoidCountPreTutorial = balancing.MaxBoidAmount;
        hideIndicatorOfSmallerPlayersPreTutorial = balancing.HideIndicatorOfSmallerPlayers;
        isTuningChanged = true;
    }

    /// <summary>For every way out: undoes the script's changes, and gives the cards that the lessons would have.</summary>
    private void LeaveArena()
    {
        ResetArena();
        SaveController.Commit(static () => Array.ForEach(LessonCards, TopUp));
    }

    private static void TopUp(int card)
    {
        int missing = CopiesOfLessonCards - SkillCardController.Instance.GetSkillDataById(card).Amount;
        if (missing > 0)
            SkillCardController.Instance.AddSkillCardToInventory(card, missing, refillHealth: false);
    }

    private void ResetArena()
    {
        arenaRoutines.ForEach(static routine => routine.Stop());
        arenaRoutines.Clear();
        MissionController.Instance.AbortCurrentMission();
        if (!isTuningChanged)
            return;
        var balancing = Balancing.Instance;
        balancing.MaxIndiciatorDisplayDistance = maxIndiciatorDisplayDistancePreTutorial;
        balancing.MaxBoidAmount = maxBoidCountPreTutorial;
        balancing.HideIndicatorOfSmallerPlayers = hideIndicatorOfSmallerPlayersPreTutorial;
        isTuningChanged = false;
    }
}
