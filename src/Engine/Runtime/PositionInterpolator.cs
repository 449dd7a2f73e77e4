/*
 * Shifts registered objects for the length of one draw, so that motion looks even between fixed
 * steps. World calls BeginStep before the step hooks move anything, ApplyInterpolated before the
 * cameras render and RestoreActual once the draw list is filled. The last two belong together:
 * without the restore, the next step would start from a drawn position.
 */
namespace Marchwyn.Engine.Runtime;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>
/// Moves objects between their last two fixed-step positions for drawing, and restores their actual positions
/// afterwards.
/// </summary>
internal sealed class PositionInterpolator
{
    private readonly List<InterpolatedObject> entries = [];

    public InterpolatedObject Add(SceneObject obj)
    {
        var entry = new InterpolatedObject(obj);
        entries.Add(entry);
        return entry;
    }

    public void Remove(InterpolatedObject entry) => entries.Remove(entry);

    public void BeginStep()
    {
        entries.RemoveAll(static entry => !entry.Object.Exists());
        foreach (var entry in entries)
            entry.PreviousPosition = entry.Object.LocalPosition;
    }

    public void ApplyInterpolated(float fraction)
    {
        foreach (var entry in entries)
        {
            var position = entry.Object.LocalPosition;
            // Null leaves the object where it stands. Moving from x = 2 to x = 4 with a fraction
            // of 0.25, it is drawn at 2.5 while 4 is saved here.
            entry.ActualPosition =
                entry.Object.IsActive && entry.PreviousPosition is { } previous && previous != position
                    ? position
                    : null;
            if (entry.ActualPosition is not null)
                // ActualPosition is only set when there is a previous position
                entry.Object.LocalPosition = Vector3.Lerp(entry.PreviousPosition!.Value, position, fraction);
        }
    }

    public void RestoreActual()
    {
        foreach (var entry in entries)
            if (entry.ActualPosition is { } position)
                entry.Object.LocalPosition = position;
    }
}
