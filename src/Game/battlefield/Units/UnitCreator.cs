/*
 * Creates the local player's army and holds the template names and numbers that bot armies use
 * too. CreatePlayer gathers the hero, skills, strength and spawn position in one UnitValues, then
 * creates the army, its active swarm and the pooled swarms from it. Other code reaches this
 * component through Instance, which is set in Created and not cleared here.
 */
namespace Marchwyn.Battlefield;

/// <summary>Creates armies and attack zones. It lives as long as the arena.</summary>
public sealed partial class UnitCreator : Component
{
    public const string ArmyTemplate = "SwarmGroup";
    public const string SwarmTemplate = "Swarm";
    public const string SpawnPointTag = "SpawnPoint";

    internal const int PooledSwarmCount = 3;
    internal const int StartSoldiers = 10;

    public static UnitCreator Instance { get; private set; }

    /// <summary>Creates the local player's army, at once or in a second.</summary>
    public void StartCreatePlayer(bool instant)
    {
        // Looks at the origin, because CreatePlayer places the army there in a mission tutorial.
        if (TutorialController.Instance.IsMissionTutorialActive())
            CameraController.Instance.ZoomToLastSwarm(Vector3.Zero, true);
        if (instant)
            CreatePlayer();
        else
            CallLater(nameof(CreatePlayer), 1);
    }

    /// <summary>
    /// Creates the local player's army on all clients, with one active swarm and the pooled ones for splits.
    /// </summary>
    public void CreatePlayer()
    {
        // Serves both as the army's owner ID and as the slot that selects its spawn point.
        int actor = Multiplayer.Client.LocalPlayer.Actor;
        var hero = Player.Instance.CurrentNation.GetCurrentHero();
        var position = TutorialController.Instance.IsMissionTutorialActive()
            ? Vector3.Zero
            : EvaluateSpawnPosition(actor, false);
        var values = new UnitValues
        {
            OwnerID = actor,
            BoidCount = (ushort)GetStartSoldiers(),
            SpawnPosition = Helpers.Vector3ToVector2(position),
            PlayerType = UnitValues.HumanType,
            HeroID = hero is null ? (ushort)0 : unchecked((ushort)hero.Id),
            IsActive = true,
            AiDifficulty = GetAiStrengthOfPlayer(Level.PlayerLevel),
            HeroSkillId = (ushort)(hero?.GetActiveHeroSkillDataId() ?? 0),
            SkillIds = SkillCardController.Instance.GetCurrentSelectedSkillIds(),
        };
        Create(ArmyTemplate, values);
        Create(SwarmTemplate, values);
        for (int i = 0; i < PooledSwarmCount; i++)
            Create(SwarmTemplate, GetPooledSwarmValues(values));
    }

    /// <summary>The bot strength that corresponds to this player level.</summary>
    public AiStrength GetAiStrengthOfPlayer(int playerLevel)
    {
        // Needs at least one row, sorted by rising minimum level. With minimums of 0, 1, 5 and 10,
        // level 7 finds row 2. Level 3 finds nothing, as the search stops above row 1, and gets
        // row 1 as the fallback. Row 0 is returned only if it is the sole row.
        var rows = Balancing.Instance.BotDifficulties;
        for (int i = rows.Length - 1; i > 1; i--)
            if (rows[i].NationUpgradeMinMaxLevel.X <= playerLevel)
                return rows[i].Strength;
        return rows[Math.Min(1, rows.Length - 1)].Strength;
    }

    protected override void Created() => Instance = this;

    private static int GetStartSoldiers()
    {
        // Two soldiers short of the first limit on collectable ones.
        if (TutorialController.Instance.IsMissionTutorialActive())
            return Balancing.Instance.MaxCollectableBoids[0] - 2;
        return TutorialController.Instance.IsInTutorial ? 40 : StartSoldiers;
    }

    /// <summary>
    /// The active flag, soldier count and hero ID are left at their defaults, which sets these
    /// swarms apart from the active one.
    /// </summary>
    private static UnitValues GetPooledSwarmValues(UnitValues army) =>
        new()
        {
            OwnerID = army.OwnerID,
            SpawnPosition = army.SpawnPosition,
            PlayerType = army.PlayerType,
            HeroSkillId = army.HeroSkillId,
            SkillIds = army.SkillIds,
        };

    /// <summary>
    /// Belongs to the local client, unlike a bot's objects, and takes this component's rotation;
    /// the position is in the bytes.
    /// </summary>
    private void Create(string template, UnitValues values) =>
        Multiplayer.Create(template, Vector3.Zero, Object.Rotation, values.WriteBytes());
}
