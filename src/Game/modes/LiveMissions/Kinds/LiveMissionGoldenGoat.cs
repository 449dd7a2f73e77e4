namespace Marchwyn.LiveMission;

/// <summary>A game of tag: whoever carries the golden goat when the time runs out wins.</summary>
public sealed class LiveMissionGoldenGoat : LiveMission
{
    /// <summary>As many as an army has after a respawn.</summary>
    private const int DefaultBoidCount = 10;

    public delegate void OnPlayerBecomeGoldenGoatHandler(int newGoldenGoatId, int oldGoldenGoatId);

    public static event OnPlayerBecomeGoldenGoatHandler? OnPlayerBecomeGoldenGoat;

    /// <summary>The carrier. The scores and the form of the armies follow it.</summary>
    public int CurrentGoldGoatPlayerId { get; private set; } = Nobody;

    public override string GetProgressText() =>
        Helpers.GetLocalizedString(
            $"LiveMission.GoldenGoat.{(CurrentGoldGoatPlayerId == LocalActor ? "ProgressFlee" : "ProgressChase")}"
        );

    /// <summary>Nothing else shows where a distant goat is.</summary>
    public override IEnumerable<Component> GetTargets() =>
        FindArmy(CurrentGoldGoatPlayerId) is { } carrier && !carrier.IsMine() ? [carrier] : [];

    public override bool AllowsSkillsOf(SwarmGroupController? army) => army is not { IsGoldenGoat: true };

    public override void StartLiveMission(bool setEndTime)
    {
        SwarmGroupController.OnPlayerKilled += OnPlayerKilled;
        SwarmGroupController.OnGoldenGoatCollisionDetected += HandleOnGoldenGoatCollisionDetected;
        NetworkController.OnUpdatePlayersInRoom += HandleOnUpdatePlayersInRoom;
        SwarmSpawnController.OnBotKickedForHumanPlayer += HandleOnBotKickedForHumanPlayer;
        base.StartLiveMission(setEndTime);
        if (setEndTime)
            FindNewGoldenGoatPlayer();
    }

    public override byte[] SerializeLiveMission()
    {
        var carrier = new PackageWriter(2 * sizeof(int));
        carrier.Write(CurrentGoldGoatPlayerId);
        carrier.Write(Controller.PreGoldenGoatBoidCount);
        return [.. base.SerializeLiveMission(), .. carrier.ToPayload()];
    }

    public override void DeserializeLiveMission(byte[] data)
    {
        var reader = new PackageReader(ReadCommonState(data));
        var (carrier, boidCount) = (reader.ReadInt(), reader.ReadInt());
        if (!reader.IsComplete || carrier == Nobody)
            return;
        // the carrier is a goat by now, so its own count is not the one that it gets back
        boidCount = Math.Clamp(boidCount, 1, Balancing.Instance.MaxBoidAmount);
        if (carrier == CurrentGoldGoatPlayerId)
            Controller.PreGoldenGoatBoidCount = boidCount;
        else
            HandOver(carrier, boidCount);
    }

    public override void Evaluate()
    {
        if (!LiveMissionScore.GetCurrentScore().ContainsKey(CurrentGoldGoatPlayerId))
            return;
        foreach (int id in LiveMissionScore.GetIds())
            LiveMissionScore.Set(id, id == CurrentGoldGoatPlayerId ? 1 : 0);
    }

    public override void TakeOver() => CheckGoldenGoatPlayerExists();

    /// <summary>The carrier wins, whoever is named.</summary>
    public override void FinishMission(int winnerID)
    {
        Unsubscribe();
        base.FinishMission(FindArmy(CurrentGoldGoatPlayerId) is null ? Nobody : CurrentGoldGoatPlayerId);
    }

    public override void Destroy()
    {
        Unsubscribe();
        base.Destroy();
        // replaced by a new master's mission, without a finish
        if (IsFinished)
            ReleaseCarrier();
    }

    public void FindNewGoldenGoatPlayer()
    {
        if (!Multiplayer.Client.IsMaster)
            return;
        int next = GetNextPlayerForGoat(CurrentGoldGoatPlayerId);
        Controller.SendAnounceNewGoldenGoatPlayer(next == Nobody ? LocalActor : next);
    }

    /// <summary>Any other living army; the excluded one when there is none.</summary>
    public int GetNextPlayerForGoat(int notThisPlayerId)
    {
        var others = Array.FindAll(Armies, army => army.IsAlive() && army.GetGroupID() != notThisPlayerId);
        return others.Length == 0 ? notThisPlayerId : others[RandomNumbers.Shared.Range(0, others.Length)].GetGroupID();
    }

    public void CheckGoldenGoatPlayerExists()
    {
        if (FindArmy(CurrentGoldGoatPlayerId)?.IsAlive() != true)
            FindNewGoldenGoatPlayer();
    }

    public void NewGoldenGoatPlayerAnounced(int newGoldenGoatPlayerId)
    {
        if (newGoldenGoatPlayerId != Nobody)
            HandOver(newGoldenGoatPlayerId, null);
    }

    private void HandOver(int newId, int? boidCount)
    {
        int oldId = CurrentGoldGoatPlayerId;
        DebugController.Log($"The golden goat goes from {oldId} to {newId}");
        ReleaseCarrier();
        CurrentGoldGoatPlayerId = newId;
        var army = FindArmy(newId);
        // when nobody else is left, a beaten army without soldiers carries it
        Controller.PreGoldenGoatBoidCount =
            boidCount ?? (army?.GetGroupBoidCount() is > 0 and int soldiers ? soldiers : DefaultBoidCount);
        army?.IsGoldenGoat = true;
        OnPlayerBecomeGoldenGoat?.Invoke(newId, oldId);
        if (LiveMissionScore.GetCurrentScore().ContainsKey(oldId))
            LiveMissionScore.InitScore(oldId, 0);
        LiveMissionScore.InitScore(newId, 1);
    }

    private void ReleaseCarrier()
    {
        if (FindArmy(CurrentGoldGoatPlayerId) is { IsGoldenGoat: true } carrier)
            carrier.IsGoldenGoat = false;
    }

    /// <summary>The goat goes to the attacker, or to any living army if that is the carrier itself or dead.</summary>
    private void PassTo(int attackerId)
    {
        if (attackerId != CurrentGoldGoatPlayerId && FindArmy(attackerId)?.IsAlive() == true)
            Controller.SendAnounceNewGoldenGoatPlayer(attackerId);
        else
            FindNewGoldenGoatPlayer();
    }

    private void Unsubscribe()
    {
        SwarmGroupController.OnPlayerKilled -= OnPlayerKilled;
        SwarmGroupController.OnGoldenGoatCollisionDetected -= HandleOnGoldenGoatCollisionDetected;
        NetworkController.OnUpdatePlayersInRoom -= HandleOnUpdatePlayersInRoom;
        SwarmSpawnController.OnBotKickedForHumanPlayer -= HandleOnBotKickedForHumanPlayer;
    }

    private void OnPlayerKilled(int victimId, int killerId, bool victimWasPlayer, SwarmController.HitByType hitByType)
    {
        if (victimId == CurrentGoldGoatPlayerId)
            PassTo(killerId);
        else
            CheckGoldenGoatPlayerExists();
    }

    private void HandleOnGoldenGoatCollisionDetected(int currentGoldenGoatId, int attackerId)
    {
        if (currentGoldenGoatId == CurrentGoldGoatPlayerId)
            PassTo(attackerId);
    }

    /// <summary>The goat moves on when its player has left, and from a bot at every change of the room.</summary>
    private void HandleOnUpdatePlayersInRoom(IReadOnlyList<RoomPlayer> players)
    {
        int carrier = CurrentGoldGoatPlayerId;
        if (!GetHumanArmyIds(players).Contains(carrier))
            FindNewGoldenGoatPlayer();
        Evaluate();
    }

    private void HandleOnBotKickedForHumanPlayer(int playerId)
    {
        if (playerId == CurrentGoldGoatPlayerId)
            FindNewGoldenGoatPlayer();
    }
}
