namespace Marchwyn.Battlefield;

/// <summary>A unit's animations; "vertical" ones are diagonal.</summary>
public enum BoidSpriteType
{
    Idle,
    Attack,
    AttackUp,
    AttackDown,
    Collect,
    Death,
    RangeAttack,
    Running,
    RunningUp,
    RunningDown,
    RunningVerticalUp,
    RunningVerticalDown,
}
