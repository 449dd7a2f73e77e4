/*
 * Lists the effects of hero skills and the kinds of skill. None is 0 in both, the value of an
 * unset field; the others count up by position, so append new members.
 */
namespace Marchwyn.Core;

public sealed partial class Enums
{
    /// <summary>The effect of a hero's skill or of one of its upgrades.</summary>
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
