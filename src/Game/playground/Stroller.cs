/*
 * Moves its object in a straight line at fixed steps and picks a new random heading when the next
 * step would leave the meadow. Frame draws the running picture separately, from the clock and the
 * heading.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine;

/// <summary>A soldier who walks about and turns back at the edge of his meadow.</summary>
public sealed class Stroller : Component
{
    private const int RunFrames = 8;

    private Vector3 heading;
    private float phase;

    public SpriteRenderer Picture { get; set; }

    /// <summary>Half the width and depth of the ground that he keeps to.</summary>
    public Vector2 Meadow { get; set; } = new(60, 45);

    public float Speed { get; set; } = 6;

    protected override void Created()
    {
        // A random start in the cycle keeps several soldiers from running in step.
        phase = RandomNumbers.Shared.Range(0f, RunFrames);
        Turn();
    }

    protected override void FixedStep()
    {
        var next = Object.Position + heading * Speed * Time.Step;
        // He stands still for this step; if the new heading leads out as well, the next step turns
        // him again.
        if (Math.Abs(next.X) > Meadow.X || Math.Abs(next.Z) > Meadow.Y)
            Turn();
        else
            Object.Position = next;
    }

    protected override void Frame()
    {
        // With 3 frames elapsed and a phase of 6.5, 9.5 is cut to 9, and 9 % 8 shows frame 1.
        int frame = (int)(Time.Now / PuppetAnimation.SecondsPerFrame + phase) % RunFrames;
        Picture.Sprite = World.Current.Sprites.Find(Frames[frame]);
        Picture.IsMirrored = heading.X < 0;
    }

    private static readonly string[] Frames = [.. Enumerable.Range(0, RunFrames).Select(static frame => $"soldier/running/{frame}")];

    private void Turn()
    {
        float angle = RandomNumbers.Shared.Range(0f, MathF.Tau);
        // The heading has length 1, so Speed alone sets the pace.
        heading = new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle));
    }
}
