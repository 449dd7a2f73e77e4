namespace Marchwyn.ConquerObject;

public sealed partial class PowerUp : ConquerObject
{
    public enum PowerUpType : byte
    {
        None,
        Bomb,
        BoidMagnet,
        PowerStar,
    }

    /// <summary>A place in the score table: the last get better power-ups than the first.</summary>
    public enum ScoreSegment
    {
        AllEqual,
        First,
        Second,
        Last,
    }
}
