/*
 * Scatters Count copies of Member at random, as children of its own object and at its height.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine;

/// <summary>Fills the meadow with copies of a template.</summary>
public sealed class Crowd : Component
{
    public Template Member { get; set; }
    public int Count { get; set; } = 500;
    /// <summary>
    /// Half the extents: (60, 45) spans x from -60 to 60.
    /// </summary>
    public Vector2 Meadow { get; set; } = new(60, 45);

    protected override void Started()
    {
        for (int i = 0; i < Count; i++)
            Member.Create(new Vector3(RandomNumbers.Shared.Range(-Meadow.X, Meadow.X), Object.Position.Y,
                RandomNumbers.Shared.Range(-Meadow.Y, Meadow.Y)), parent: Object);
    }
}
