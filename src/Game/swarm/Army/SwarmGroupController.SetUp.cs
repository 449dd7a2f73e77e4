/*
 * Builds an army from the record that its network object was created with. OnNetworkInstantiate
 * decodes the record and calls InitGroup for ids, AI controller and skills, then applies the
 * owner's properties. After that the army either becomes the local player's or is set up as an
 * opponent. The order matters: the hero's record is looked up by the id that InitGroup reads, and
 * must be there before the opponent's copy is made.
 */
namespace Marchwyn.SwarmLogic;

// The set-up from the creation record.
public sealed partial class SwarmGroupController
{
    /// <summary>The room's time, also on the clients of late joiners.</summary>
    internal int CreatedAt { get; private set; }

    /// <summary>Sets the army up from its creation record.</summary>
    public void InitGroup(UnitValues unitValues)
    {
        groupID = unitValues.OwnerID;
        isPlayerGroup = unitValues.PlayerType == UnitValues.HumanType;
        hero.Id = ReadHeroId(unitValues);
        if (unitValues.PlayerType == UnitValues.BotType && Get<SwarmGroupAIController>() is null)
            swarmGroupAiController = Object.Add<SwarmGroupAIController>();
        foreach (int skillId in unitValues.SkillIds)
            InitSkill(SkillCardController.Instance.GetSkillDataById(skillId));
        // an army without a hero has None, or 0 where its creator left the id out
        if (HeroId is not (Hero.HeroIds.None or 0))
            InitHeroSkill(HeroId, SkillCardController.Instance.GetHeroSkillDataById(unitValues.HeroSkillId));

        UpdateActiveSkills(LiveMissionController.Instance.GetCurrentLiveMissionType());
        SwarmsController.Instance.AddGroup(this);
        // SpawnOwnedSwarm uses this up to protect the first swarm.
        currentlySpawned = true;
    }

    public void OnNetworkInstantiate(MessageInfo info)
    {
        // Needs a byte array as first element that also decodes; otherwise the army stays without
        // id, skills and registration.
        if (view.CreationData is not [byte[] payload, ..] || UnitValues.ReadBytes(payload) is not { } unitValues)
        {
            DebugController.LogError($"{this} was created without its values");
            return;
        }
        // TryUseSkill measures from here how soon after its creation an army strikes.
        CreatedAt = info.SentAt;
        AiStrength = unitValues.AiDifficulty;
        InitGroup(unitValues);
        NetworkController.Instance.RegisterViewId(view.ViewId);
        if (IsMine() && TutorialController.Instance.CurrentTutorialStep >= TutorialSteps.FirstFights)
            CameraController.Instance.FollowSwarm(this, false);
        GroupColor = Color.White;
        if (view.Owner is { } owner)
            ApplyOwner(owner);
        SoldierUpgrade = unitValues.SoldierUpgrade;
        hero.Record = Player.Instance.CurrentNation.GetHeroByID(HeroId);
        if (IsMine())
        {
            Instance = this;
            SwarmsController.Instance.SetPlayerGroup(this);
        }
        else
            SetUpAsOpponent(unitValues);
        InitGroupHero();
    }

    private void ApplyOwner(RoomPlayer owner)
    {
        // A level the owner hasn't published keeps its present value.
        nationLevel = owner.Properties.Get(PlayerPropertyKeys.NationLevel, nationLevel);
        heroLevel = owner.Properties.Get(PlayerPropertyKeys.HeroLevel, heroLevel);
        // A bot takes no name from the owner and starts no round.
        if (!isPlayerGroup)
            return;
        playerName = owner.Nickname;
        SetGoPlayerName(playerName, false);
        if (NetworkController.Instance.IsMatchAgainstFriends)
            GameController.Instance.SetServerStartTime();
        else
            GameController.Instance.StartNewRound();
    }

    /// <summary>For a bot or another player: the army gets its own copy of the hero's record.</summary>
    private void SetUpAsOpponent(UnitValues unitValues)
    {
        if (!isPlayerGroup)
            UpdateBotDifficulty();
        if (hero.Record is not null)
        {
            // The record comes from the local player's nation; unlocking it without a copy would
            // change his own hero.
            hero.Record = hero.Record.Clone();
            hero.Record.UnlockHero(false, false);
            heroLevel = unitValues.AiHeroUpgradeLevel;
        }
        if (isPlayerGroup)
            return;
        // Replaces what ApplyOwner may have read, since a bot's levels come from its record.
        nationLevel = unitValues.AiArmyUpgradeLevel;
        SoldierUpgrade = 0;
        if (AiStrength <= AiStrength.VeryHard)
        {
            UnitCreator.Instance.PrepareSwarmGroupForBotAi(this);
            // Every client prepares the bot, but it thinks only on the master;
            // OnMasterClientSwitched moves that later.
            SetAiEnabled(Multiplayer.Client.IsMaster);
        }
    }

    /// <summary>The id −1 is sent as 65535.</summary>
    private static Hero.HeroIds ReadHeroId(UnitValues unitValues) => (Hero.HeroIds)unchecked((short)unitValues.HeroID);
}
