namespace Marchwyn.SwarmLogic;

/// <summary>A swarm's three shields. Each absorbs one whole hit.</summary>
internal sealed class SwarmShields
{
    public const int MaxShields = 3;

    public bool[] States { get; set; } = new bool[MaxShields];

    /// <summary>They come from an epic card, and stay what they are when the army loses it.</summary>
    public bool IsEpic { get; private set; }

    public bool IsAnyActive => Array.IndexOf(States, true) >= 0;

    /// <summary>As they are sent: epic shields have the digit 2 in place of 1.</summary>
    public byte Packed
    {
        get => (byte)(ActiveSkillShield.ShieldStatesToByte(States) * (IsEpic ? 2 : 1));
        set
        {
            States = ActiveSkillShield.ShieldStatesFromByte(value);
            IsEpic = ActiveSkillShield.ShieldStatesToByte(States) != value;
        }
    }

    /// <summary>As many as the card has stars; the fourth star makes them epic.</summary>
    public void Activate(int stars)
    {
        States = [stars > 0, stars > 1, stars > 2];
        IsEpic = stars > MaxShields;
    }

    /// <summary>Clears one shield, for -1 the first active one; false when there was none to find.</summary>
    public bool Remove(int shieldId)
    {
        int index = shieldId < 0 ? Array.IndexOf(States, true) : shieldId;
        if (index >= 0)
            States[index] = false;
        return index >= 0;
    }
}
