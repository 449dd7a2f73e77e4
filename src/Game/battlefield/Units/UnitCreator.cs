namespace Marchwyn.Battlefield;

/// <summary>Brings armies and attack zones onto the island. It lives as long as the arena.</summary>
public sealed partial class UnitCreator : Component
{
    private const int SwarmsInReserve = 3;

    public static UnitCreator Instance { get; private set; }

    /// <summary>Creates the local player's army, at once or in a second.</summary>
    public void StartCreatePlayer(bool instant)
    {
        if (TutorialController.Instance.IsMissionTutorialActive())
            CameraController.Instance.ZoomToLastSwarm(Vector3.Zero, true);
        if (instant)
            CreatePlayer();
        else
            CallLater(nameof(CreatePlayer), 1);
    }

    /// <summary>The local player's army and its swarms, for all clients: one that starts, and those that wait for splits.</summary>
    public void CreatePlayer()
    {
        int actor = Multiplayer.Client.LocalPlayer.Actor;
        var hero = Player.Instance.CurrentNation.GetCurrentHero();
        var place = TutorialController.Instance.IsMissionTutorialActive()
            ? Vector3.Zero
            : EvaluateSpawnPosition(actor, false);
        var values = new UnitValues
        {
            OwnerID = actor,
            BoidCount = (ushort)GetStartSoldiers(),
            SpawnPosition = Helpers.Vector3ToVector2(place),
            PlayerType = 1,
            HeroID = hero is null ? (ushort)0 : unchecked((ushort)hero.Id),
            IsActive = true,
            AiDifficulty = GetAiStrengthOfPlayer(Level.PlayerLevel),
            HeroSkillId = (ushort)(hero?.GetActiveHeroSkillDataId() ?? 0),
            SkillIds = SkillCardController.Instance.GetCurrentSelectedSkillIds(),
        };
        Create("SwarmGroup", values);
        Create("Swarm", values);

        var reserve = new UnitValues
        {
            OwnerID = actor,
            SpawnPosition = values.SpawnPosition,
            PlayerType = 1,
            HeroSkillId = values.HeroSkillId,
            SkillIds = values.SkillIds,
        };
        for (int i = 0; i < SwarmsInReserve; i++)
            Create("Swarm", reserve);
    }

    /// <summary>How strong a bot would be who is as far as this player.</summary>
    public AiStrength GetAiStrengthOfPlayer(int playerLevel)
    {
        var rows = Balancing.Instance.BotDifficulties;
        for (int i = rows.Length - 1; i > 1; i--)
            if (rows[i].NationUpgradeMinMaxLevel.X <= playerLevel)
                return rows[i].Strength;
        return rows[Math.Min(1, rows.Length - 1)].Strength;
    }

    /// <summary>A free soldier who waits for an army, for this client only.</summary>
    public void CreateFreeBoid(Vector3 position) => Templates.Create("FreeBoid", position, parent: Object);

    public void CreateBombImpactZone(
        Vector3 position,
        int damage,
        float impactRadius,
        float timeTillArmed,
        int armyId
    ) { }

    public void CreateEpicSplitEnergyBullet(
        Vector3 pos,
        Vector3 direction,
        int duration,
        float speed,
        int groupID,
        int damage
    ) { }

    protected override void Created() => Instance = this;

    private static int GetStartSoldiers()
    {
        if (TutorialController.Instance.IsMissionTutorialActive())
            return Balancing.Instance.MaxCollectableBoids[0] - 2;
        return TutorialController.Instance.IsInTutorial ? 40 : 10;
    }

    private void Create(string template, UnitValues values) =>
        Multiplayer.Create(template, Vector3.Zero, Object.Rotation, values.WriteBytes());
}
