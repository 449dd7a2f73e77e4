/*
 * Carries an army's state between clients as a GroupPackage and keeps each client's swarms in line
 * with it. GetGroupPackage packs target, card ids and swarms; OnInitGroupUpdate applies such a
 * package in full, while OnGroupUpdate compares it with the active swarms. Both bring missing
 * swarms in through ActivateFromPackage. New units enter through HandleOnUnitCreated, which either
 * spawns or pools them, so a pooled swarm is there when a package names its id.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    // streamed; it changes with each respawn
    private bool refreshFlag;

    public void OnNetworkSerializeView(NetworkStream stream, MessageInfo info)
    {
        // The writer sends exactly one bool, so the reader takes one, and keeps its old value when
        // nothing is left in the stream.
        if (stream.IsWriting)
            stream.Write(refreshFlag);
        else if (stream.Remaining > 0)
            refreshFlag = stream.ReadBool();
    }

    /// <summary>Recounts the soldiers; the master then sends the army's package, if asked to.</summary>
    public void UpdateGroup(NetworkSwarmGroup.RequestType requestType, bool sendGroupPackage)
    {
        // The recount runs on every caller's client and comes first, so that the package is built
        // after it.
        UpdateGroupBoidCount();
        if (sendGroupPackage && Multiplayer.Client.IsMaster)
            networkSwarmGroup.SendGroupUpdate(GetGroupPackage(requestType), requestType);
    }

    public byte[] GetGroupPackage(NetworkSwarmGroup.RequestType requestType) =>
        new GroupPackage
        {
            Timestamp = Helpers.GetNetworkServerTime(),
            RequestType = requestType,
            TargetPoint = Helpers.Vector3ToVector2(currentTargetPosition),
            SkillId1 = loadout.OwnCardIds.ElementAtOrDefault(0),
            SkillId2 = loadout.OwnCardIds.ElementAtOrDefault(1),
            SwarmPackages = swarms.ConvertAll(static swarm => swarm.GetSwarmDataPackage()),
        }.WriteBytes();

    /// <summary>Sends the army's full state to one actor; -1: to all.</summary>
    public void RequestOnGroupUpdateForNewPlayer(int targetId) =>
        networkSwarmGroup.SendInitGroupUpdate(GetGroupPackage(NetworkSwarmGroup.RequestType.Update), targetId);

    public void OnInitGroupUpdate(GroupPackage groupPackage, int targetId)
    {
        // With a target of 3 only actor 3 goes on; with -1 everybody does.
        if (targetId != -1 && targetId != Multiplayer.Client.LocalPlayer.Actor)
            return;
        foreach (var package in groupPackage.SwarmPackages)
            ActivateFromPackage(package, groupPackage);
        RefreshSkillsForOtherPlayer(groupPackage.SkillId1, groupPackage.SkillId2);
        CheckSpawnAsGoldenGoat();
    }

    public void OnGroupUpdate(GroupPackage groupPackage)
    {
        // A swarm that is active here is updated in place with the package's time; one that isn't
        // is brought in with its full state.
        foreach (var package in groupPackage.SwarmPackages)
        {
            if (swarms.Find(swarm => swarm.GetSwarmId() == package.SwarmID) is { } active)
                active.SetSwarmDataPackage(package, groupPackage.Timestamp, groupPackage.RequestType);
            else
                ActivateFromPackage(package, groupPackage);
        }
        // The package is the whole truth: an active swarm that it doesn't list has to go. The loop
        // runs over a copy, so deactivating may change the list.
        foreach (var swarm in swarms.ToArray())
        {
            if (!groupPackage.SwarmPackages.Exists(package => package.SwarmID == swarm.GetSwarmId()))
                RequestDeactivateSwarm(swarm.GetSwarmId(), false, SwarmController.HitByType.None, false);
        }
    }

    /// <summary>Replaces the army's own skill cards; one that a live mission lends is lent again.</summary>
    public void RefreshSkillsForOtherPlayer(int skillId1, int skillId2)
    {
        // Removal changes the list that GetActiveSkills returns, hence the copy.
        foreach (var skill in GetActiveSkills().ToArray())
            RemoveActiveSkill((byte)skill.GetActiveSkillData().SkillType);
        foreach (int id in (ReadOnlySpan<int>)[skillId1, skillId2])
        {
            var card = SkillCardController.Instance.GetSkillDataById(id);
            // One card per skill type: if both ids have the same type, the second is skipped.
            if (!HasActiveSkill(card.SkillType, false))
                InitSkill(card);
        }
        UpdateActiveSkills(LiveMissionController.Instance.GetCurrentLiveMissionType());
    }

    private void ActivateFromPackage(SwarmPackage package, GroupPackage groupPackage)
    {
        // The search covers the pool and the active children, so a swarm that is already on the
        // island is found too and simply set up again.
        if (GetSwarmFromGroupPool(package.SwarmID) is not { } swarm)
        {
            DebugController.LogWarning("Didn't found a swarm in GetSwarmFromGroupPool(), probably deleted?");
            return;
        }
        // Also activates the object and adds the swarm to the active ones, once.
        RemoveSwarmFromGroupPool(swarm);
        swarm.InitPackage(package, groupPackage.TargetPoint, groupPackage.RequestType);
    }

    /// <summary>
    /// The owner spawns a new active swarm; the other clients pool it and ask the master for the army's state.
    /// </summary>
    private void HandleOnUnitCreated(SwarmController swarm, UnitValues unitValues)
    {
        // Units of other armies are reported here as well.
        if (unitValues.OwnerID != groupID)
            return;
        bool isActive = unitValues.IsActive && LiveMissionController.Instance.Rules.AllowsRespawn;
        swarm.Object.SetParent(Object);
        if (view.IsMine && isActive)
            SpawnOwnedSwarm(swarm, unitValues);
        else
        {
            swarm.InitSwarm(unitValues, SwarmTarget, isActive: false);
            AddSwarmToGroupPool(swarm);
            if (isActive)
                networkSwarmGroup.SendRequestOnGroupInit(Multiplayer.Client.LocalPlayer.Actor);
        }
    }

    private void SpawnOwnedSwarm(SwarmController swarm, UnitValues unitValues)
    {
        if (!swarms.Contains(swarm))
            swarms.Add(swarm);
        swarm.InitSwarm(unitValues, SwarmTarget, isActive: true);
        // InitGroup sets this flag, so only the first swarm spawned after the set-up is
        // invincible.
        if (currentlySpawned)
            swarm.SetInvincible(GetInvincibleTimeForRespawn());
        currentlySpawned = false;
        RequestOnGroupUpdateForNewPlayer(-1);
    }
}
