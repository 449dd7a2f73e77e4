/*
 * Pairs a kind of boost with its strength and converts the pair to and from JSON. Serialize writes
 * the two fields that ParseBuffEffect and Deserialize read, so the three must keep the same field
 * names.
 */
namespace Marchwyn.Profile;

/// <summary>What a <see cref="Buff"/> improves, and by how much.</summary>
public sealed class BuffEffect
{
    /// <summary>Stored by name.</summary>
    public enum BuffEffectType
    {
        /// <summary>
        /// As the enum's zero value this is also the type of a new effect; Deserialize relies on
        /// that when the saved type is empty.
        /// </summary>
        None = 0,
        XP = 1,
        Gold = 2,
        Attack = 3,
        Defense = 4,
        Speed = 5,
        Energy = 6,
        EnergyRegen = 7,
        RangeAttack = 8,
        PowerUpBomb = 9,
        PowerUpBoidMagnet = 10,
        PowerUpPowerStar = 11,
        PowerUpScan = 12,
        PowerUpAllUpgrades = 13,
        CoolDown = 15,
        FullEnergy = 16,
    }

    private const string TypeField = "BuffEffectType";
    private const string ValueField = "EffectValue";

    public BuffEffectType EffectType { get; set; }
    public int EffectValue { get; set; }

    public static BuffEffect ParseBuffEffect(JSONObject jsonEffect) =>
        new()
        {
            EffectType = EnumNames.Parse<BuffEffectType>(jsonEffect.GetText(TypeField, nameof(BuffEffectType.None))),
            EffectValue = jsonEffect.GetInt(ValueField),
        };

    /// <summary>Unlike <see cref="ParseBuffEffect"/>, it accepts an empty type.</summary>
    [PublicAPI]
    public static BuffEffect Deserialize(JSONObject json) =>
        json.GetText(TypeField).Length > 0 ? ParseBuffEffect(json) : new() { EffectValue = json.GetInt(ValueField) };

    [PublicAPI]
    public JSONObject Serialize() => new() { [TypeField] = EffectType.ToString(), [ValueField] = EffectValue };

    /// <summary>
    /// A shallow copy is enough, as both properties are value types: changing the copy leaves this
    /// effect alone.
    /// </summary>
    [PublicAPI]
    public BuffEffect Clone() => (BuffEffect)MemberwiseClone();
}
