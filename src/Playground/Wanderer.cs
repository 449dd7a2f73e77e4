/*
 * Alternates between running and standing by a timer: FixedStep calls Decide once nextDecisionTime
 * is reached, and Run or the two-argument Perform sets the next deadline. Run heads for a random
 * point around Home, and SetHeading turns that into a unit vector, a mirrored sprite and a
 * matching animation. ContactStaying also moves the soldier, even while it stands, and may turn
 * it. Figure must be set before Started, which already plays an animation.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Battlefield;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Physics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;

/// <summary>A lone soldier that wanders near its home, idles at times and is pushed aside by contacts.</summary>
public sealed class Wanderer : Component, IContactStaying
{
    private Vector3 heading;
    private float nextDecisionTime;
    private bool isRunning;

    /// <summary>The sprite, which faces the camera.</summary>
    public FlipBook Figure { get; set; }

    /// <summary>The name of the puppet to show.</summary>
    public string Unit { get; set; } = "soldier";

    public float Speed { get; set; } = 7;

    public Vector3 Home { get; set; }

    /// <summary>The largest distance from home.</summary>
    public float Range { get; set; } = 20;

    /// <summary>Stops after the delay and plays the animation for a while.</summary>
    public void Perform(string animation, float delay, float seconds) =>
        StartRoutine(PerformLater(animation, delay, seconds));

    /// <summary>
    /// The soldier goes on wandering during the delay, as nothing changes before Perform is called.
    /// </summary>
    private IEnumerator<Wait> PerformLater(string animation, float delay, float seconds)
    {
        yield return Wait.Seconds(delay);
        Perform(animation, seconds);
    }

    private void Perform(string animation, float seconds)
    {
        isRunning = false;
        nextDecisionTime = Time.Now + seconds;
        PlayAnimation(animation);
    }

    protected override void Started() => Run();

    protected override void FixedStep()
    {
        if (Time.Now >= nextDecisionTime)
            Decide();
        if (isRunning)
            Object.Position += heading * (Speed * Time.Step);
    }

    public void ContactStaying(ContactShape other)
    {
        var away = Object.Position - other.Object.Position;
        away.Y = 0;
        float distance = away.Length();
        if (distance < 0.01f)
            return;
        // both move apart a little each step, so that groups spread out smoothly; rocks don't move
        away /= distance;
        bool isRock = other.Object.Get<Wanderer>() is null;
        Object.Position += away * (isRock ? Speed * Time.Step : 0.06f);
        // Turns when the heading points clearly into the contact. The factor 1.2 outweighs even a
        // head-on heading: (-1, 0, 0) against away (1, 0, 0) gives (0.2, 0, 0), which SetHeading
        // stretches to (1, 0, 0).
        if (isRunning && Vector3.Dot(heading, away) < -0.3f)
            SetHeading(heading + away * 1.2f);
    }

    private void Decide()
    {
        // Decide doesn't follow one stop with another: Perform clears isRunning, so the next
        // decision is to run.
        if (isRunning && RandomNumbers.Shared.Value < 0.3f)
            Perform(
                BoidSpritePool.IdleNames[RandomNumbers.Shared.Range(0, BoidSpritePool.IdleNames.Count)],
                RandomNumbers.Shared.Range(1f, 4f)
            );
        else
            Run();
    }

    private void Run()
    {
        isRunning = true;
        nextDecisionTime = Time.Now + RandomNumbers.Shared.Range(1.5f, 5f);
        float angle = RandomNumbers.Shared.Range(0f, MathF.Tau);
        // The goal gives a direction, not an end: at Speed 7, a run of 2 seconds covers 14 units
        // even if the goal is 5 away. As goals lie around Home, a strayed soldier is drawn back.
        var goal = Home + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * (Range * RandomNumbers.Shared.Value);
        SetHeading(goal - Object.Position);
    }

    private void SetHeading(Vector3 direction)
    {
        direction.Y = 0;
        heading = direction.LengthSquared() < 0.01f ? Vector3.UnitX : Vector3.Normalize(direction);
        Figure.Object.GetRequired<SpriteRenderer>().IsMirrored = heading.X < 0;
        // Above 2 the run is mostly along Z, above 0.5 diagonal, otherwise sideways. The small
        // addend keeps the division finite: heading (0, 0, 1) gives about 1000.
        float slope = MathF.Abs(heading.Z) / (MathF.Abs(heading.X) + 0.001f);
        bool isUp = heading.Z > 0;
        PlayAnimation(
            slope > 2
                ? isUp
                    ? "runningUp"
                    : "runningDown"
                : slope > 0.5f
                    ? isUp
                        ? "runningVerticallyUp"
                        : "runningVerticallyDown"
                    : "running"
        );
    }

    private void PlayAnimation(string animation)
    {
        var frames = World.Current.Sprites.Frames(Unit, animation);
        // Play isn't called for frames that are already set, so a turn that keeps the animation
        // doesn't restart it.
        if (frames != Figure.Frames)
            Figure.Play(frames, loop: animation != "death");
    }
}
