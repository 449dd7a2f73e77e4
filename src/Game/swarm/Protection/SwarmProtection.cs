namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>A swarm's sub-state and how long it still lasts. A new protection replaces the running one.</summary>
internal sealed class SwarmProtection
{
    public SubSwarmState State { get; private set; } = SubSwarmState.Normal;

    /// <summary>0 for a state without a timer.</summary>
    public float SecondsLeft { get; private set; }

    /// <summary>The invincibility comes from the hero's protective shield.</summary>
    public bool IsProtectiveShield { get; private set; }

    /// <summary>It lasts longer than the moment after a hit, in which fighters only catch their breath.</summary>
    public bool IsLasting { get; private set; }

    public static float DefaultSeconds(SubSwarmState state) =>
        state switch
        {
            SubSwarmState.Invincible => Balancing.Instance.TimeInInvincibleStateAtRespawn,
            SubSwarmState.PowerStar => Balancing.Instance.PowerUpStarDuration,
            _ => 0,
        };

    public void Start(SubSwarmState state, float seconds, bool isProtectiveShield)
    {
        // the master repeats a running protection with the time that is left
        bool isRepeated = IsLasting && State == state;
        IsLasting =
            state == SubSwarmState.Invincible
            && (isProtectiveShield || isRepeated || seconds > Balancing.Instance.TimeSwarmsStaysInvincibleIfHit);
        (State, SecondsLeft, IsProtectiveShield) = (state, seconds, isProtectiveShield);
    }

    /// <summary>Runs the timer down; true in the step in which it expires.</summary>
    public bool Tick(float seconds)
    {
        if (SecondsLeft <= 0)
            return false;
        SecondsLeft = Math.Max(0, SecondsLeft - seconds);
        return SecondsLeft == 0;
    }
}
