/*
 * Turns a clip's track into an object that writes the track's value for a given time. For finds
 * the part, handles the built-in properties itself and leaves other names to ForMember, which
 * searches the part's components by reflection. Null from either step means that nothing fits; For
 * logs it and returns it.
 */
namespace Marchwyn.Engine;

using System.Numerics;
using System.Reflection;

/// <summary>A value of an object's part that a clip sets.</summary>
internal abstract class ClipValue
{
    public abstract void Show(float time);

    /// <summary>Finds what a track changes; none, with a log line, where the object lacks it.</summary>
    public static ClipValue? For(ClipTrack track, SceneObject root)
    {
        var part = track.Part == "" ? root : root.Child(track.Part);
        // Angles blend number by number, not along the shorter turn: from 350 to 10, the halfway
        // value is 180. A null interpolation makes the curve step from key to key.
        var value = part is null ? null : track.What switch
        {
            "position" => new ClipCurve<Vector3>(track, place => part.LocalPosition = place, Vector3.Lerp),
            "rotation" => new ClipCurve<Vector3>(track, angles => part.LocalAngles = angles, Vector3.Lerp),
            "scale" => new ClipCurve<Vector3>(track, scale => part.LocalScale = scale, Vector3.Lerp),
            "active" => new ClipCurve<bool>(track, part.SetActive, null),
            _ => ForMember(track, part),
        };
        if (value is null)
            Log.WarnOnce($"{root.Path}: a clip changes '{track.What}' of '{track.Part}', which isn't there");
        return value;
    }

    private static ClipValue? ForMember(ClipTrack track, SceneObject part)
    {
        string[] names = track.What.Split('.');
        foreach (var component in part.Components)
        {
            // The name must have exactly two pieces, and the first must equal the component's own
            // type name; a base class's name doesn't match.
            if (names.Length != 2 || component.GetType().Name != names[0])
                continue;
            var property = component.GetType().GetProperty(names[1], BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase);
            // The first component of that type decides: without a property that can be set, the
            // search ends here.
            if (property?.SetMethod is not { } setter)
                return null;
            var type = property.PropertyType;
            // Binding the setter to the component once lets later writes skip reflection. The
            // delegate has to fit the property's type, hence a case for each.
            if (type == typeof(float))
                return new ClipCurve<float>(track, setter.CreateDelegate<Action<float>>(component), float.Lerp);
            if (type == typeof(Color))
                return new ClipCurve<Color>(track, setter.CreateDelegate<Action<Color>>(component), Color.Lerp);
            if (type == typeof(Vector2))
                return new ClipCurve<Vector2>(track, setter.CreateDelegate<Action<Vector2>>(component), Vector2.Lerp);
            if (type == typeof(bool))
                return new ClipCurve<bool>(track, setter.CreateDelegate<Action<bool>>(component), null);
            return type == typeof(Sprite) ? new ClipCurve<Sprite?>(track, setter.CreateDelegate<Action<Sprite?>>(component), null) : null;
        }
        return null;
    }
}
