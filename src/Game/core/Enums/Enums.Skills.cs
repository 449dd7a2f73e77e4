namespace Marchwyn.Core;

public sealed partial class Enums
{
    /// <summary>What a hero's skill, or an upgrade of it, does.</summary>
    public enum EffectType
    {
        None,
        MovementBoost,
        DefenseBoost,
        AttackBoost,
        ArcheryAttackBoost,
        EnergyReduce,
        WildStrike,
        ProtectiveShield,
        LightningStrike,
        ZoomBoost,
        Teleporter,
        PoisonCloud,
        TerrorGoat,
        CameraZoom,
        GoatDamage,
        GoatLifeTime,
        PoisonLifeTime,
        PoisonSize,
        PoisonDamage,
    }

    public enum SkillType
    {
        None,
        Active,
        Passive,
    }
}
