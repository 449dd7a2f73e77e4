/*
 * Brings an army back with one small swarm and its hero. Respawn picks the place and sends it;
 * RequestRespawn clears the island of the old swarms and takes one from the pool. Golden-goat
 * status is checked right after sending and again a second after the army's return.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    private const ushort SoldiersAtReturn = 10;
    private const float SecondsToGoldenGoat = 1;

    public void DelayedBotRespawn()
    {
        if (AiStrength <= AiStrength.VeryHard)
            Respawn(!isPlayerGroup, false);
    }

    /// <summary>Brings the army back, on all clients. In a last-man-standing mission only by force.</summary>
    public void Respawn(bool isBot, bool forceRespawn)
    {
        if (
            !forceRespawn
            && LiveMissionController.Instance.Exists()
            && LiveMissionController.Instance.GetCurrentLiveMissionType() == LiveMissionType.LastManStanding
        )
            return;
        var place = Helpers.Vector3ToVector2(UnitCreator.Instance.EvaluateSpawnPosition(view.ViewId, isBot));
        if (hero.Record is { } record)
            hero.Id = record.Id;
        // The cast keeps the low byte, so a hero id of -1 travels as 255.
        networkSwarmGroup.SendRespawn(place, 1, unchecked((byte)HeroId), isBot);
        IsStillTeleporting = false;
        CheckSpawnAsGoldenGoat();
    }

    public void RequestRespawn(Vector2 position, byte legions, byte heroId, bool isBot)
    {
        currentSwarmState = SwarmController.SwarmState.Normal;
        CurrentActiveHeroEffectType = Enums.EffectType.None;
        // Pooling doesn't take a swarm off the active list, so Clear has to follow. Both must
        // precede AddSwarm, which draws from this pool and puts its swarm on that list.
        foreach (var swarm in swarms.ToArray())
        {
            swarm.DeactivateSwarm();
            AddSwarmToGroupPool(swarm);
        }
        swarms.Clear();
        AddSwarm(
            new UnitValues
            {
                BoidCount = SoldiersAtReturn,
                SwarmState = SwarmController.SwarmState.Spawn,
                SpawnPosition = position,
                PlayerType = isBot ? (byte)Bot : (byte)Human,
                HeroID = heroId,
                IsActive = true,
            },
            hasHero: true,
            respawn: true
        );
        // Only the owner flips the flag; the others receive it through the stream.
        if (view.IsMine)
            refreshFlag = !refreshFlag;
        if (isBot && Multiplayer.Client.IsMaster)
            SwitchEyes(true);
        CallLater(nameof(CheckSpawnAsGoldenGoat), SecondsToGoldenGoat);
    }

    /// <summary>Seconds in which nobody can hurt whoever comes back; beginners and their opponents get fewer.</summary>
    public int GetInvincibleTimeForRespawn()
    {
        // Of 10 seconds, everybody gets 10 outside the tutorial; in it the player gets 5 and the
        // others 1.
        float share =
            TutorialController.Instance is not { IsInTutorial: true } ? 1
            : isPlayerGroup ? 0.5f
            : 0.1f;
        return (int)MathF.Round(Balancing.Instance.TimeInInvincibleStateAtRespawn * share);
    }

    /// <summary>Whoever leads a golden-goat mission stays the goat.</summary>
    public void CheckSpawnAsGoldenGoat()
    {
        if (
            !LiveMissionController.Instance.Exists()
            || LiveMissionController.Instance.GetCurrentLiveMissionType() != LiveMissionType.GoldenGoat
        )
            return;
        int leader = LiveMissionController.Instance.GetCurrentMissionLeaderPlayerId();
        // A negative leader id means no match, whatever the group's id.
        bool isLeader = leader >= 0 && leader == groupID;
        if (isLeader)
            DebugController.LogWarning(
                " ### Player just spawned, but marked as Golden Goat, so transform into a Golden Goat! ###"
            );
        if (isLeader || IsGoldenGoat)
            IsGoldenGoat = true;
    }
}
