/*
 * Holds the values that the swarm code branches on: the two kinds of state, the cause of a hit,
 * the kind of fight and the animation to play.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    /// <summary>What a swarm, or a whole army, is doing. RangeAttack and HeroRangeAttack mean aiming.</summary>
    public enum SwarmState
    {
        Normal,
        Split,
        RangeAttack,
        HeroRangeAttack,
        Spawn,
        Teleport,
        TerrorGoat,
        GoldenGoat,
    }

    /// <summary>How a swarm can be hurt.</summary>
    public enum SubSwarmState
    {
        Invincible,
        Normal,
        PowerStar,
        GoldenGoat,
    }

    /// <summary>
    /// ReportHitToMissions knows a kill mission for five of these; a kill by Dragon or Sword, for
    /// example, advances none.
    /// </summary>
    public enum HitByType : byte
    {
        None,
        RangeAttack,
        HeroRangeAttack,
        Bomb,
        BombByRangeAttack,
        PoisonCloud,
        Dragon,
        TerrorGoat,
        EnergyBullet,
        Sword,
        Teleporter,
    }

    /// <summary>
    /// For the loser, StartFight treats each value other than Direct as a sword hit.
    /// </summary>
    public enum FightType : byte
    {
        None,
        Direct,
        Sword,
        Dragon,
        RangeAttack,
    }

    public enum SwarmAnimation
    {
        Idle,
        Move,
        Fight,
        RangeAttack,
        BoidDeath,
        Collect,
        TeleportStart,
        TeleportEnd,
        Fire,
    }
}
