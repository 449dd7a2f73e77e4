/*
 * Holds the swarm's timed protection and its shields, and passes their changes on to the visuals
 * and to subscribers. A protection starts through SetSubState, whether it comes from the state
 * setter, a timed method or a package. CountDownProtection then ticks it until it runs out, falls
 * back to the resting state and updates the army. The shield setters end in ShowShields instead,
 * so effect and event follow the stored shields.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Invincibility, the power star and the shields.</summary>
public sealed partial class SwarmController
{
    private readonly SwarmProtection protection = new();
    private readonly SwarmShields shields = new();

    /// <summary>A protection that is started through the setter lasts its usual time.</summary>
    public SubSwarmState CurrentSubSwarmState
    {
        get => protection.State;
        set
        {
            // Setting the same state again only refreshes the bottom: an invincibility with 3
            // seconds left keeps its 3 seconds and doesn't get the default time.
            if (value == protection.State)
                SwarmBottom.SetSubSwarmState(value);
            else
                SetSubState(value, SwarmProtection.DefaultSeconds(value));
        }
    }

    /// <summary>The invincibility comes from the hero's protective shield.</summary>
    public bool IsInvincibleWithProtectiveShield => protection.IsProtectiveShield;

    /// <summary>It is invincible for longer than the moment after a hit.</summary>
    public bool IsProtected => protection.IsLasting;
    public float ProtectionSecondsLeft => protection.SecondsLeft;

    public bool[] ShieldStates
    {
        get => shields.States;
        set
        {
            shields.States = value;
            ShowShields();
        }
    }

    /// <summary>The shields as they are sent.</summary>
    public byte ShieldStatesByte
    {
        get => shields.Packed;
        set
        {
            shields.Packed = value;
            ShowShields();
        }
    }

    public bool HasEpicShields => shields.IsEpic;

    /// <summary>So is everybody who waits for the match: he can neither walk away nor strike back.</summary>
    public bool IsInvincible() =>
        protection.State == SubSwarmState.Invincible || NetworkController.Instance.IsWaitingForFriends;

    /// <summary>
    /// Hands over the new time even if the swarm is invincible already, unlike the state setter.
    /// Zero or less is ignored and doesn't end a running protection.
    /// </summary>
    public void SetInvincible(int timeInSeconds)
    {
        if (timeInSeconds > 0)
            SetSubState(SubSwarmState.Invincible, timeInSeconds);
    }

    public void SetInvincibleByProtectiveShield(int timeInSeconds)
    {
        if (timeInSeconds > 0)
            SetSubState(SubSwarmState.Invincible, timeInSeconds, isProtectiveShield: true);
    }

    public void SetPowerStar(float timeInSeconds)
    {
        if (timeInSeconds > 0)
            SetSubState(SubSwarmState.PowerStar, timeInSeconds);
    }

    public bool IsAnyShieldActive() => shields.IsAnyActive;

    public void ActivateShield(int count)
    {
        shields.Activate(count);
        ShowShields();
    }

    /// <summary>Removes one shield; -1: the first active one.</summary>
    public void RemoveShield(int shieldId)
    {
        // Assigning the shields to themselves runs the setter, and with it ShowShields.
        if (shields.Remove(shieldId))
            ShieldStates = shields.States;
        ParentGroup.OrNull()?.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
    }

    private void ShowShields()
    {
        SwarmFx.SetShieldFx(shields.IsAnyActive);
        // Listeners get the army's id, not the swarm's.
        OnSwarmShieldStatesChanged?.Invoke(groupID, shields.States);
    }

    private void SetSubState(SubSwarmState state, float seconds, bool isProtectiveShield = false)
    {
        // Read before Start replaces it, as the events need both ends of the change. Renewing a
        // state raises no event.
        var oldState = protection.State;
        protection.Start(state, seconds, isProtectiveShield);
        if (oldState != state)
            RaiseSubStateChanged(oldState, state);
        SwarmBottom.SetSubSwarmState(state);
    }

    /// <summary>
    /// A direct change raises two events: from Invincible to PowerStar, OnInvincibleSwarm reports
    /// false, then OnPowerStarSwarm true.
    /// </summary>
    private void RaiseSubStateChanged(SubSwarmState oldState, SubSwarmState newState)
    {
        if (newState == SubSwarmState.Invincible)
            OnInvincibleSwarm?.Invoke(this, true);
        if (oldState == SubSwarmState.Invincible)
            OnInvincibleSwarm?.Invoke(this, false);
        if (newState == SubSwarmState.PowerStar)
            OnPowerStarSwarm?.Invoke(this, true);
        if (oldState == SubSwarmState.PowerStar)
            OnPowerStarSwarm?.Invoke(this, false);
    }

    private void CountDownProtection()
    {
        // Without an army Tick isn't reached, so the time stands still.
        if (!ParentGroup.Exists() || !protection.Tick(Time.Step))
            return;
        // Goes through the setter, so the end of the protection raises its events; a golden goat
        // falls back to its own sub-state, not to Normal.
        CurrentSubSwarmState =
            CurrentSwarmState == SwarmState.GoldenGoat ? SubSwarmState.GoldenGoat : SubSwarmState.Normal;
        ParentGroup.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
    }
}
