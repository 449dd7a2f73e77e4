/*
 * Advances a world of 600 shapes by 40 rounds of 250 fixed steps and reports the median time and
 * the allocated bytes of a step. The first 500 objects are soldiers that each carry a Runner; the
 * rest are rocks without one. Run times the world from outside, while the engine calls the
 * Runner's overrides and its contact handler, which all steer through the one heading field.
 */
namespace Marchwyn.Tests.Speed;

using System.Diagnostics;
using System.Numerics;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Physics;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Times fixed steps at the scale of a match: moving soldiers, some of them in contact, and obstacles.
/// </summary>
internal static class StepBenchmark
{
    private const int Runners = 500,
        Rocks = 100;
    private const int Rounds = 40,
        StepsPerRound = 250;

    public static void Run()
    {
        using var world = new World(new WorldSettings { GameAssemblies = [typeof(StepBenchmark).Assembly], Seed = 1 });
        var soldiers = Layer.Named("Soldier");
        var rocks = Layer.Named("Obstacle");
        for (int i = 0; i < Runners + Rocks; i++)
        {
            var obj = new SceneObject("thing") { Layer = i < Runners ? soldiers : rocks, IsInterpolated = i < Runners };
            obj.Position = new Vector3(RandomCoordinate(), 0, RandomCoordinate());
            var shape = obj.Add<CircleContact>();
            shape.Radius = i < Runners ? 1.1f : 3;
            shape.With = i < Runners ? Layers.Of("Soldier", "Obstacle") : Layers.None;
            if (i < Runners)
                obj.Add<Runner>();
        }

        var costs = new List<double>();
        long allocated = 0;
        for (int round = 0; round < Rounds; round++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread(),
                start = Stopwatch.GetTimestamp();
            world.Advance(StepsPerRound * Time.Step);
            costs.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds / StepsPerRound);
            // Overwritten in each round, so the reported bytes are those of the last one, after
            // 9,750 steps have already run.
            allocated = GC.GetAllocatedBytesForCurrentThread() - bytes;
        }
        costs.Sort();
        Report.Title("A fixed step with 600 shapes and 500 components");
        // With 40 sorted costs, index 20 is the upper of the two middle ones.
        Report.AtMost("median step", costs[Rounds / 2], 0.3, "0.000 ms");
        Report.AtMost("bytes allocated", allocated / StepsPerRound, 0, "0");
    }

    private static float RandomCoordinate() => RandomNumbers.Shared.Range(-150f, 150f);
}

/// <summary>Runs across the field and turns back at its edge.</summary>
internal sealed class Runner : Component, IContactEntered
{
    private Vector3 heading;

    /// <summary>
    /// The fixed 0.5 for Z keeps the vector from having zero length, which Normalize would turn
    /// into NaN.
    /// </summary>
    protected override void Created() =>
        heading = Vector3.Normalize(new Vector3(RandomNumbers.Shared.Range(-1f, 1f), 0, 0.5f));

    protected override void FixedStep()
    {
        Object.Position += heading * (7 * Time.Step);
        // Compares squares to spare the root. A runner placed in a corner, up to 212 from the
        // centre, starts outside and is sent inwards by its first step.
        if (Object.Position.LengthSquared() > 150 * 150)
            heading = -Vector3.Normalize(Object.Position);
    }

    public void ContactEntered(ContactShape other) =>
        heading = Vector3.Transform(heading, Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1));
}
