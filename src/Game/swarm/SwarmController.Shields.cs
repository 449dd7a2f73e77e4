/*
 * Keeps the swarm's shields as an array of flags and tells others when they change. Activation and
 * removal both end in the ShieldStates setter, which refreshes the effect and raises the change
 * event.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Up to three shields: each takes one whole blow.</summary>
public sealed partial class SwarmController
{
    private const int MostShields = 3;

    private bool[] shieldStates = new bool[MostShields];

    public bool[] ShieldStates
    {
        get => shieldStates;
        set
        {
            shieldStates = value;
            SwarmFx.SetShieldFx(IsAnyShieldActive());
            OnSwarmShieldStatesChanged?.Invoke(groupID, value);
        }
    }

    public bool IsAnyShieldActive() => Array.IndexOf(shieldStates, true) >= 0;

    /// <summary>
    /// Fills from the front: 2 gives true, true, false. Zero or less clears all three, and anything
    /// above three counts as three.
    /// </summary>
    public void ActivateShield(int count) => ShieldStates = [count > 0, count > 1, count > 2];

    /// <summary>Takes one shield away; -1: the first that there is.</summary>
    public void RemoveShield(int shieldId)
    {
        int index = shieldId < 0 ? Array.IndexOf(shieldStates, true) : shieldId;
        if (index >= 0)
        {
            shieldStates[index] = false;
            // Assigning the same array again runs the setter; flipping the flag alone would leave
            // effect and listeners unaware.
            ShieldStates = shieldStates;
        }
        if (ParentGroup.Exists())
            ParentGroup.UpdateGroup(NetworkSwarmGroup.RequestType.Update, Multiplayer.Client.IsMaster);
    }
}
