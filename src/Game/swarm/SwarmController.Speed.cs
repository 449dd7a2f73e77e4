/*
 * Works out how far the swarm moves in a fixed step. StartSpeedUp and GetSlowedDown only record a
 * burst or a slow-down in the fields; NextStep reads them, takes the base speed from WalkingSpeed,
 * shapes a burst by its progress and counts it down. When the time runs out it ends the burst
 * through StopSpeedUp.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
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

    /// <summary>A burst forward, as after a split. Without a duration it lasts as long as the level allows.</summary>
    public void StartSpeedUp(float speedUpDuration, float speedUpFactor)
    {
        speedUp = true;
        this.speedUpFactor = speedUpFactor;
        SwarmAtTarget = false;
        currentSwarmState = SwarmState.Split;
        // Both start equal; speedUpTime is counted down while speedUpTimeMax stays as the divisor
        // for the progress.
        speedUpTime = speedUpTimeMax = speedUpDuration > 0 ? speedUpDuration : GetSpeedUpTime();
        SetAnimationToBoids(SwarmAnimation.Move, SwarmDirection);
    }

    public void StopSpeedUp()
    {
        speedUp = false;
        // A goat keeps its state when a burst ends; other states fall back to Normal.
        if (currentSwarmState is not (SwarmState.TerrorGoat or SwarmState.GoldenGoat))
            currentSwarmState = SwarmState.Normal;
        if (ParentGroup.Exists())
            ParentGroup.IsSplitActive = false;
    }

    public float GetSpeedUpTime() => Balancing.Instance.SplitTime[GetSwarmStrength()];

    public void GetSlowedDown()
    {
        // A further hit during a slow-down starts its time afresh instead of adding to it, and
        // raises the event again.
        slowDownStartTime = Time.Now;
        slowDownTime = Balancing.Instance.SlowDownTimeOnRangeAttackHit;
        slowDownFactor = Balancing.Instance.SlowDownFactorOnRangeAttackHit;
        isSlowedDown = true;
        OnSlowDown?.Invoke(this, true);
    }

    /// <summary>Units a second, by its level and by all that holds it up or speeds it on; bursts have their own.</summary>
    private float WalkingSpeed()
    {
        var balancing = Balancing.Instance;
        int level = GetSwarmStrength();
        // A burst replaces only the level's base speed; the hold-ups below still apply. With none
        // of them and a group factor of 1, it gives 50 * 0.25 = 12.5 units a second.
        float speed = speedUp ? BurstSpeed : balancing.SwarmSpeedDependingOnSwarmStrength[level];
        // Goes by the clock, not by isSlowedDown, which serves to raise the end event just once.
        if (Time.Now < slowDownStartTime + slowDownTime)
            speed /= slowDownFactor;
        if (currentSwarmState == SwarmState.RangeAttack)
            speed /= balancing.RangeAttackSlowDown;
        if (hideInThisTrees.Count > balancing.TreeCountForSpeedDecreaseSwarmStrength[level])
            speed *= balancing.ForestSpeedDecrease[level];
        return speed * (ParentGroup.Exists() ? ParentGroup.SwarmSpeed : 1) * SpeedScale;
    }

    /// <summary>How far it gets in this fixed step; a burst wears off meanwhile.</summary>
    private float NextStep()
    {
        if (isSlowedDown && Time.Now >= slowDownStartTime + slowDownTime)
        {
            isSlowedDown = false;
            OnSlowDown?.Invoke(this, false);
        }
        var balancing = Balancing.Instance;
        float step = WalkingSpeed() * Time.Step;
        if (speedUp)
        {
            // Runs from 0 towards 1: a burst of 2 seconds with 0.5 left is at 0.75. It is read
            // before the countdown, so the first step is at exactly 0.
            float progress = (speedUpTimeMax - speedUpTime) / speedUpTimeMax;
            step *=
                speedUpFactor
                * balancing.SplitSpeedUp[GetSwarmStrength()]
                * balancing.SplitSpeedUpBehaviour.At(progress);
            speedUpTime -= Time.Step;
            // The step is already worked out, so the last one still has burst speed.
            if (speedUpTime < 0)
                StopSpeedUp();
        }
        return CurrentSubSwarmState == SubSwarmState.PowerStar ? step * balancing.PowerUpStarSpeedUpFactor : step;
    }
}
