/*
 * Lists the kinds of boids that are pooled; the numbers have gaps, so don't use them as array
 * indices.
 */
namespace Marchwyn.Battlefield;

using Marchwyn.Engine.Objects;

public sealed partial class BoidPool : Component
{
    public enum PoolType
    {
        Soldier1 = 0,
        Hero1 = 3,
        Hero2 = 4,
        Hero3 = 5,
        Catapult = 6,
        Dragon = 9,
        Hero4 = 10,
        Hero5 = 11,
        Hero6 = 12,
        GoldenGoat = 13,
    }
}
