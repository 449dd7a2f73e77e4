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

    /// <summary>A third of the score range; trailing armies get better power-ups than leading ones.</summary>
    public enum ScoreSegment
    {
        AllEqual,
        First,
        Second,
        Last,
    }
}
