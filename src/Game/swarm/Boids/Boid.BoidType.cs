/*
 * Sets a boid's kind, which limits its animations: only dragons play Fire.
 */
namespace Marchwyn.SwarmLogic;

using Marchwyn.Engine.Objects;

public sealed partial class Boid : Component
{
    public enum BoidType
    {
        Soldier,
        Hero,
        Catapult,
        Goat,
        Dragon,
        GoldenGoat,
    }
}
