namespace Marchwyn.SwarmLogic;

/// <summary>A swarm's speed, with the two timed effects on it: the burst and the slow-down.</summary>
internal sealed class MovementSpeed
{
    private const float BurstSpeed = 50;
    private const float SpeedScale = 0.25f;

    private bool speedUp;
    private float speedUpFactor;
    private float speedUpTime;
    private float speedUpTimeMax;
    private bool isSlowedDown;
    private float slowDownFactor;
    private float slowDownStartTime;
    private float slowDownTime;

    public bool IsBursting => speedUp;

    private bool IsInSlowDownPeriod => Time.Now < slowDownStartTime + slowDownTime;

    public void Reset()
    {
        speedUp = isSlowedDown = false;
        slowDownTime = 0;
    }

    public void StartBurst(float seconds, float factor)
    {
        speedUp = true;
        speedUpFactor = factor;
        speedUpTime = speedUpTimeMax = seconds;
    }

    public void StopBurst() => speedUp = false;

    /// <summary>Counts a burst down by one fixed step; true when its time has run out.</summary>
    public bool TickBurst() => speedUp && (speedUpTime -= Time.Step) < 0;

    public void StartSlowDown(float seconds, float divisor)
    {
        slowDownStartTime = Time.Now;
        slowDownTime = seconds;
        slowDownFactor = divisor;
        isSlowedDown = true;
    }

    /// <summary>True once for each slow-down, after its time has run out.</summary>
    public bool TryEndSlowDown()
    {
        if (!isSlowedDown || IsInSlowDownPeriod)
            return false;
        isSlowedDown = false;
        return true;
    }

    /// <summary>Units a second, before the burst's curve and the power star are applied.</summary>
    public float GetWalkingSpeed(in SpeedConditions conditions)
    {
        var balancing = Balancing.Instance;
        int level = conditions.Level;
        float speed = speedUp ? BurstSpeed : balancing.SwarmSpeedDependingOnSwarmStrength[level];
        if (IsInSlowDownPeriod)
            speed /= slowDownFactor;
        if (conditions.IsAiming)
            speed /= balancing.RangeAttackSlowDown;
        if (conditions.TreeCount > balancing.TreeCountForSpeedDecreaseSwarmStrength[level])
            speed *= balancing.ForestSpeedDecrease[level];
        return speed * conditions.ArmySpeedFactor * SpeedScale;
    }

    /// <summary>The distance covered in this fixed step.</summary>
    public float GetStepLength(in SpeedConditions conditions)
    {
        var balancing = Balancing.Instance;
        float step = GetWalkingSpeed(conditions) * Time.Step;
        if (speedUp)
        {
            float progress = (speedUpTimeMax - speedUpTime) / speedUpTimeMax;
            step *=
                speedUpFactor
                * balancing.SplitSpeedUp[conditions.Level]
                * balancing.SplitSpeedUpBehaviour.Evaluate(progress);
        }
        return conditions.HasPowerStar ? step * balancing.PowerUpStarSpeedUpFactor : step;
    }
}
