namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private bool[] shieldStates = new bool[3];
    private float invincibleTimer;
    private float powerStarTimer;

    /// <summary>It is the hero's shield that protects it.</summary>
    public bool IsInvincibleWithProtectiveShield { get; private set; }

    public bool[] ShieldStates
    {
        get => shieldStates;
        set => shieldStates = value;
    }

    public bool IsInvincible() => currentSubSwarmState == SubSwarmState.Invincible;

    public bool IsAnyShieldActive() => Array.IndexOf(shieldStates, true) >= 0;

    public void ActivateShield(int count)
    {
    }

    /// <summary>Takes one shield away; -1: the first that there is.</summary>
    public void RemoveShield(int shieldId)
    {
    }

    public void SetInvincible(int timeInSeconds)
    {
    }

    public void SetInvincibleByProtectiveShield(int timeInSeconds)
    {
    }

    public void SetPowerStar(float timeInSeconds)
    {
    }

    private void CountDownProtection()
    {
        if (HasRunOut(ref invincibleTimer))
        {
            IsInvincibleWithProtectiveShield = false;
            EndProtection();
        }
        if (HasRunOut(ref powerStarTimer))
            EndProtection();
    }

    private bool HasRunOut(ref float timer)
    {
        if (timer <= 0 || !ParentGroup.Exists())
            return false;
        timer -= Time.Step;
        return timer <= 0 && currentSwarmState != SwarmState.GoldenGoat;
    }

    private void EndProtection()
    {
        CurrentSubSwarmState = SubSwarmState.Normal;
        ParentGroup!.UpdateGroup(NetworkSwarmGroup.RequestType.Update, Multiplayer.Client.IsMaster); // timers only run in an army
    }
}
