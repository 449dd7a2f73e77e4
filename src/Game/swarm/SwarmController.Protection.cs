namespace Marchwyn.SwarmLogic;

/// <summary>What keeps a swarm from harm for a while.</summary>
public sealed partial class SwarmController
{
    private float invincibleTimer;
    private float powerStarTimer;

    /// <summary>It is the hero's shield that protects it.</summary>
    public bool IsInvincibleWithProtectiveShield { get; private set; }

    public bool IsInvincible() => currentSubSwarmState == SubSwarmState.Invincible;

    public void SetInvincible(int timeInSeconds)
    {
        if (timeInSeconds > 0)
            Protect(timeInSeconds);
    }

    public void SetInvincibleByProtectiveShield(int timeInSeconds)
    {
        if (timeInSeconds < 1)
            return;
        Protect(timeInSeconds);
        IsInvincibleWithProtectiveShield = true;
    }

    public void SetPowerStar(float timeInSeconds)
    {
        if (timeInSeconds > 0)
            CurrentSubSwarmState = SubSwarmState.PowerStar;
        powerStarTimer = timeInSeconds;
    }

    private void Protect(float seconds)
    {
        CurrentSubSwarmState = SubSwarmState.Invincible;
        invincibleTimer = seconds;
        IsInvincibleWithProtectiveShield = false;
    }

    private void CountDownProtection()
    {
        if (
            HasRunOut(ref invincibleTimer, SubSwarmState.Invincible)
            || HasRunOut(ref powerStarTimer, SubSwarmState.PowerStar)
        )
            EndProtection();
    }

    /// <summary>Time that has run out ends its own protection, not another one that came after it.</summary>
    private bool HasRunOut(ref float timer, SubSwarmState protection)
    {
        if (timer <= 0 || !ParentGroup.Exists())
            return false;
        timer -= Time.Step;
        return timer <= 0 && currentSubSwarmState == protection && currentSwarmState != SwarmState.GoldenGoat;
    }

    private void EndProtection()
    {
        IsInvincibleWithProtectiveShield = false;
        CurrentSubSwarmState = SubSwarmState.Normal;
        ParentGroup!.UpdateGroup(NetworkSwarmGroup.RequestType.Update, Multiplayer.Client.IsMaster); // timers only run in an army
    }
}
