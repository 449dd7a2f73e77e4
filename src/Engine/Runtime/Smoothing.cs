/*
 * Shows registered objects at a blend of two positions, then puts them back. BeginStep notes each
 * position in Last, ShowBetween keeps the present one in True and moves the object, and ShowTrue
 * undoes the move. BeginStep must not run between those two, or it would note a shown position as
 * a real one.
 */
namespace Marchwyn.Engine.Runtime;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>
/// Moves objects between their last two fixed-step positions for drawing, and restores their actual positions
/// afterwards.
/// </summary>
internal sealed class Smoothing
{
    private readonly List<Glide> glides = [];

    public Glide Add(SceneObject thing)
    {
        var glide = new Glide(thing);
        glides.Add(glide);
        return glide;
    }

    public void Remove(Glide glide) => glides.Remove(glide);

    public void BeginStep()
    {
        glides.RemoveAll(static glide => !glide.Thing.Exists());
        foreach (var glide in glides)
            glide.Last = glide.Thing.LocalPosition;
    }

    public void ShowBetween(float share)
    {
        foreach (var glide in glides)
        {
            var place = glide.Thing.LocalPosition;
            // Also clears the value of the previous draw, so ShowTrue cannot move an object back
            // to an outdated place.
            glide.True = glide.Thing.IsActive && glide.Last is { } last && last != place ? place : null;
            if (glide.True is not null)
                glide.Thing.LocalPosition = Vector3.Lerp(glide.Last!.Value, place, share); // tested in the line above
        }
    }

    public void ShowTrue()
    {
        foreach (var glide in glides)
            if (glide.True is { } place)
                glide.Thing.LocalPosition = place;
    }
}
