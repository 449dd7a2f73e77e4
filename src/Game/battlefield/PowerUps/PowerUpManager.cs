namespace Marchwyn.Battlefield;

using System.ComponentModel.DataAnnotations;
using static Marchwyn.ConquerObject.PowerUp;

/// <summary>
/// The power-up that an army holds, and the one that is running. Every client draws a shrine's power-up itself; the
/// owner's draw counts, and he tells the others.
/// </summary>
public sealed class PowerUpManager : Component
{
    private const float MaxSeconds = 600;

    private SwarmGroupController swarmGroupController;
    private NetworkView view;
    private float powerUpConquerTime;
    private float powerUpEnd;
    private float magnetEnd;

    public delegate void OnPowerUpUsedHandler(SwarmGroupController swarmGroup, PowerUpType powerUp, Vector3 origin);

    public static event OnPowerUpUsedHandler? OnPowerUpUsed;

    public delegate void OnPowerUpAvailableHandler(PowerUpType powerUp, PowerUpType powerUp2, int groupId);

    /// <summary>An army has received or used a power-up. Not raised when it loses one by its death.</summary>
    public static event OnPowerUpAvailableHandler? OnPowerUpAvailable;

    /// <summary>The manager of the local player's army.</summary>
    public static PowerUpManager Instance { get; private set; }

    public PowerUpType PowerUpType1 { get; set; }

    /// <summary>A second slot, which shrines never fill.</summary>
    public PowerUpType PowerUpType2 { get; set; }

    /// <summary>The power-up that the army can use.</summary>
    public PowerUpType CurrentPowerUpType => PowerUpType1;

    /// <summary>The power-up that was used last.</summary>
    public PowerUpType CurrentActivePowerUp { get; private set; }

    /// <summary>A timed power-up is running.</summary>
    public bool IsPowerUpActive => Time.Now < powerUpEnd;

    public bool HasPowerUp() => PowerUpType1 != PowerUpType.None;

    /// <summary>Whether the power star is active: the army then beats enemies of any level.</summary>
    public bool HasPowerFistActive() => CurrentActivePowerUp == PowerUpType.PowerStar && IsPowerUpActive;

    public float GetTimeSincePowerUpConquer() => HasPowerUp() ? Time.Now - powerUpConquerTime : 0;

    /// <summary>How long a power-up of this type runs.</summary>
    public float GetPowerUpTimeLeft(PowerUpType type) =>
        type == PowerUpType.PowerStar ? Balancing.Instance.PowerUpStarDuration : 0;

    public bool IsOneShotPowerUp(PowerUpType type)
    {
        if (!Enum.IsDefined(type))
            DebugController.LogWarning($"Unknown PowerUp '{type}', can't tell if OneShot or net!");
        return type is PowerUpType.None or PowerUpType.Bomb or PowerUpType.BoidMagnet;
    }

    /// <summary>Starts a power-up on this client, and empties the slots.</summary>
    public void UsePowerUp(PowerUpType powerUpToUse)
    {
        UseFreePowerUp(powerUpToUse);
        PowerUpType1 = PowerUpType2 = PowerUpType.None;
        RaisePowerUpAvailable();
        // the other types are used by a call to all
        if (powerUpToUse == PowerUpType.Bomb)
            SendHeldType();
    }

    /// <summary>Starts a power-up that the army doesn't hold, such as a live mission's bomb.</summary>
    public void UseFreePowerUp(PowerUpType type)
    {
        if (IsOneShotPowerUp(type))
        {
            if (!HasPowerFistActive())
                CurrentActivePowerUp = type;
            powerUpEnd = Time.Now;
        }
        else
            StartTimed(type, GetPowerUpTimeLeft(type));
        if (type == PowerUpType.BoidMagnet)
            magnetEnd = Time.Now + Balancing.Instance.PowerUpBoidMagnetDuration;
        OnPowerUpUsed?.Invoke(swarmGroupController, type, swarmGroupController.GetGroupCenter());
    }

    /// <summary>The master tells a joiner of a magnet that is running.</summary>
    internal void SendRunningMagnet(RoomPlayer joiner)
    {
        if (Time.Now < magnetEnd)
            view.Call(nameof(RequestResumeMagnet), joiner, magnetEnd - Time.Now);
    }

    protected override void Created()
    {
        swarmGroupController = Object.GetRequired<SwarmGroupController>();
        view = Object.GetRequired<NetworkView>();
    }

    // not in Enabled: the army doesn't know yet whether it is a player's
    protected override void Started()
    {
        if (swarmGroupController.IsMine())
            Instance = this;
    }

    protected override void Enabled()
    {
        OnPowerUpCollected += HandleOnPowerUpCollected;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        Multiplayer.Client.PlayerJoined += HandleRoomChanged;
        Multiplayer.Client.MasterChanged += HandleRoomChanged;
    }

    protected override void Disabled()
    {
        OnPowerUpCollected -= HandleOnPowerUpCollected;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        Multiplayer.Client.PlayerJoined -= HandleRoomChanged;
        Multiplayer.Client.MasterChanged -= HandleRoomChanged;
    }

    private void StartTimed(PowerUpType type, float seconds)
    {
        CurrentActivePowerUp = type;
        powerUpEnd = Time.Now + seconds;
        CancelCalls(nameof(ResetPowerUpActive));
        CallLater(nameof(ResetPowerUpActive), seconds);
    }

    private void ResetPowerUpActive()
    {
        if (CurrentActivePowerUp == PowerUpType.PowerStar)
            EndActivePowerUp();
    }

    private void EndActivePowerUp()
    {
        CurrentActivePowerUp = PowerUpType.None;
        powerUpEnd = Math.Min(powerUpEnd, Time.Now);
        CancelCalls(nameof(ResetPowerUpActive));
    }

    private void RaisePowerUpAvailable() =>
        OnPowerUpAvailable?.Invoke(PowerUpType1, PowerUpType2, swarmGroupController.GetGroupID());

    private void SendHeldType()
    {
        if (view.IsMine)
            view.Call(nameof(RequestHeldPowerUpType), CallTarget.Others, PowerUpType1);
    }

    /// <summary>An owner can name or give up the power-up that he has conquered, but not give himself one.</summary>
    [RemoteCall(From = Sender.Owner)]
    private void RequestHeldPowerUpType(PowerUpType type)
    {
        if (HasPowerUp())
            PowerUpType1 = type;
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestPowerUpState(PowerUpType held, [Range(0, MaxSeconds)] float starSeconds)
    {
        // the player may have used his power-up since
        if (swarmGroupController.IsMine())
            return;
        if (!HasPowerUp())
            (PowerUpType1, powerUpConquerTime) = (held, Time.Now);
        if (starSeconds > 0 && !HasPowerFistActive())
            StartTimed(PowerUpType.PowerStar, starSeconds);
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestResumeMagnet([Range(0, MaxSeconds)] float seconds)
    {
        magnetEnd = Time.Now + seconds;
        foreach (var swarm in swarmGroupController.GetSwarms())
        {
            swarm.SetPowerUpFx(PowerUpType.BoidMagnet, seconds);
            swarm.Object.GetInChildren<PowerUpBoidMagnet>()?.Widen(seconds);
        }
    }

    /// <summary>A joiner has seen no conquest, and the previous master may have left before telling him.</summary>
    private void HandleRoomChanged(RoomPlayer player)
    {
        if (!Multiplayer.Client.IsMaster || !view.IsCurrent || !(HasPowerUp() || HasPowerFistActive()))
            return;
        float starSeconds = HasPowerFistActive() ? powerUpEnd - Time.Now : 0;
        view.Call(nameof(RequestPowerUpState), CallTarget.Others, PowerUpType1, starSeconds);
    }

    private void HandleOnPowerUpCollected(int consumerId, PowerUpType powerUp, Vector3 origin, bool randomize)
    {
        if (consumerId != swarmGroupController.GetGroupID())
            return;
        (PowerUpType1, powerUpConquerTime) = (powerUp, Time.Now);
        RaisePowerUpAvailable();
        SendHeldType();
    }

    private void HandleOnPlayerKilled(
        int victimId,
        int killerId,
        bool victimWasPlayer,
        SwarmController.HitByType hitByType
    )
    {
        if (victimId != swarmGroupController.GetGroupID())
            return;
        PowerUpType1 = PowerUpType2 = PowerUpType.None;
        magnetEnd = 0;
        EndActivePowerUp();
    }
}
