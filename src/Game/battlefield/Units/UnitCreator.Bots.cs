/*
 * Creates bot armies and gives them their AI. FillRoomWithBots works out the free seats and leaves
 * the rest to CreateBots, which on the master draws a difficulty, levels, skills, a hero and a
 * position for each bot, then creates the army, its active swarm and the pooled swarms for the
 * room. PrepareSwarmGroupForBotAi works on an army that already exists and connects it with a
 * behaviour tree, either new or from a pool.
 */
namespace Marchwyn.Battlefield;

public sealed partial class UnitCreator
{
    private const int NoCard = -1;

    /// <summary>
    /// Creates bot armies on all clients; only the master does. Arguments of -1 or 0 select the defaults.
    /// </summary>
    public void CreateBots(
        int count,
        Vector3 botSpawnPosition,
        int boids,
        int heroID,
        int skillId1,
        int skillId2,
        bool hasAIEnabled
    )
    {
        // Without this check, each client that calls this would add bots of its own.
        if (!Multiplayer.Client.IsMaster)
            return;
        for (int slot = 0; slot < count; slot++)
        {
            var difficulty = GetNextBotDifficulty(hasAIEnabled);
            // Has to come before AssignHero, which uses the count of registered bots as its index.
            RegisterSpawnedBot(difficulty);
            // The allocated ID takes the place of a player's actor number, and the pooled swarms
            // copy it, which ties them to this army.
            var values = new UnitValues
            {
                OwnerID = Multiplayer.Client.AllocateId(),
                BoidCount = (ushort)(boids == 0 ? StartSoldiers : boids),
                SwarmState = SwarmController.SwarmState.Spawn,
                SpawnPosition = Helpers.Vector3ToVector2(GetBotSpawnPosition(slot, botSpawnPosition)),
                PlayerType = UnitValues.BotType,
                IsActive = true,
                AiDifficulty = difficulty.Strength,
                AiArmyUpgradeLevel = PickLevel(difficulty.NationUpgradeMinMaxLevel),
                AiHeroUpgradeLevel = PickLevel(difficulty.HeroUpgradeMinMaxLevel),
                SkillIds = PickCards(skillId1, skillId2),
            };
            // Fills in the hero fields, so it must run before the values are written to bytes
            // below.
            AssignHero(values, heroID, difficulty.Strength);
            CreateForRoom(ArmyTemplate, values);
            CreateForRoom(SwarmTemplate, values);
            for (int i = 0; i < PooledSwarmCount; i++)
                CreateForRoom(SwarmTemplate, GetPooledSwarmValues(values));
        }
    }

    /// <summary>Fills the free seats with bots, and freezes all swarms until the round starts.</summary>
    public void FillRoomWithBots()
    {
        // Without a room, the configured maximum counts as present. If no seat is left, the count
        // is 0 or less and the loop in CreateBots doesn't run.
        int players = Multiplayer.Client.Room?.Players.Count ?? Balancing.Instance.MaxPlayersPerRoomCount;
        if (SwarmSpawnController.Instance.SpawnBots)
            CreateBots(
                NetworkController.Instance.GetMaxPlayerInRoom() - players,
                Vector3.Zero,
                0,
                0,
                NoCard,
                NoCard,
                true
            );
        // Runs even if bots are switched off, and on clients that aren't the master.
        SwarmsController.Instance.FrezzeSwarms(true);
    }

    /// <summary>Attaches a behaviour tree and an AI controller to the army.</summary>
    public SwarmGroupAIController PrepareSwarmGroupForBotAi(SwarmGroupController army)
    {
        var type = AiController.Instance.GetAiType();
        // An army that already has a controller keeps it, so a repeated call doesn't add a second
        // one.
        var controller = army.Get<SwarmGroupAIController>() ?? army.Object.Add<SwarmGroupAIController>();
        if (!AiController.Instance.PoolAiBehaviourTrees)
        {
            if (AiController.Instance.CreateTreeObject(type) is { } treeObject)
            {
                AttachTree(treeObject, army);
                army.SetBotAiReferences(treeObject, controller);
            }
        }
        else if (AiController.Instance.GetFreePooledBehaviourTree(type) is { } tree)
        {
            AttachTree(tree.BotAiGo, army);
            army.SetBotAiReferences(tree, controller);
        }
        else
        {
            DebugController.LogError($"Failed to create BotAi, no cached BehaviourTree if type {type}' was found!");
            DebugController.LogError("Unable to set BotAiReference, no pooled behaviour Tree set");
        }
        // Returned even if no tree was found, so a controller alone doesn't prove that the bot has
        // a behaviour.
        return controller;
    }

    private static void AttachTree(SceneObject treeObject, SwarmGroupController army)
    {
        treeObject.SetParent(army.Object);
        // Keeps a main tree that is already set; only an empty reference takes the new one.
        if (army.AiVision is { } vision)
            vision.MainAiBehaviorTree ??= treeObject.Get<BehaviourTree>();
    }

    /// <summary>In the tutorial, the open dialog decides where the opponent spawns.</summary>
    private Vector3 GetBotSpawnPosition(int slot, Vector3 botSpawnPosition)
    {
        // Outside the tutorial the slot decides, and the position that the caller passed is
        // ignored.
        if (!TutorialController.Instance.IsInTutorial)
            return EvaluateSpawnPosition(slot, true);
        return TutorialController.Instance.CurrentDialogIndex switch
        {
            TutorialDialogs.FirstEnemy
            or TutorialDialogs.DefeatFirstEnemy
            or TutorialDialogs.SecondEnemy
            or TutorialDialogs.DefeatSecondEnemy => GetTutorialSpawnPosition(60, false),
            TutorialDialogs.Ambush => SwarmsController.Instance.GetPlayerSwarmCenterPosition() + new Vector3(80, 0, 0),
            TutorialDialogs.StrongEnemy or TutorialDialogs.HunirTaunts => GetTutorialSpawnPosition(65, false),
            _ => botSpawnPosition,
        };
    }

    private static List<int> PickCards(int skillId1, int skillId2)
    {
        // Only a complete pair is used: with one card given and the other left at -1, both are
        // replaced by the random choice, or by none in the intro match.
        if (skillId1 != NoCard && skillId2 != NoCard)
            return [skillId1, skillId2];
        return TutorialController.Instance.CurrentTutorialStep == TutorialSteps.IntroMatch
            ? []
            : SkillCardController.Instance.GetRandomBotsSkillsIds();
    }

    private static byte PickLevel(Vector2 range) => (byte)MathF.Round(RandomNumbers.Shared.Range(range.X, range.Y + 1));

    /// <summary>
    /// The objects are created at the origin; the real spawn position travels in the bytes.
    /// </summary>
    private static void CreateForRoom(string template, UnitValues values) =>
        Multiplayer.CreateForRoom(template, Vector3.Zero, Quaternion.Identity, values.WriteBytes());
}
