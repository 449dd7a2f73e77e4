/*
 * Turns the text of a clip track into writes to a live object. Create finds the object by the
 * track's path, chooses a setter for the property and passes it to a ClipCurve. FindError checks
 * the same text without an object, looking up component types through World.Current. Both rely on
 * FindProperty, so they agree on which members can be set.
 */
namespace Marchwyn.Engine.Animation;

using System.Numerics;
using System.Reflection;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Binds a clip's track to the property that it animates.</summary>
internal abstract class TrackBinding
{
    /// <summary>
    /// CreateForMember has a branch for each of these types. A type added here needs one there too,
    /// or its tracks pass FindError while Create gives null.
    /// </summary>
    private static readonly Type[] AnimatableTypes =
    [
        typeof(float),
        typeof(Color),
        typeof(Vector2),
        typeof(bool),
        typeof(Sprite),
    ];

    public abstract void Apply(float time);

    /// <summary>Resolves a track's target; logs a warning and returns null if the object lacks it.</summary>
    public static TrackBinding? Create(ClipTrack track, SceneObject root)
    {
        var target = track.Path == "" ? root : root.Child(track.Path);
        // A missing object and an unknown property both end as null, so the one warning below
        // covers both. A bool has nothing between its values, so "active" passes no lerp function.
        var binding = target is null
            ? null
            : track.Property switch
            {
                "position" => new ClipCurve<Vector3>(track, position => target.LocalPosition = position, Vector3.Lerp),
                "rotation" => new ClipCurve<Vector3>(track, angles => target.LocalAngles = angles, Vector3.Lerp),
                "scale" => new ClipCurve<Vector3>(track, scale => target.LocalScale = scale, Vector3.Lerp),
                "active" => new ClipCurve<bool>(track, target.SetActive, null),
                _ => CreateForMember(track, target),
            };
        if (binding is null)
            Log.WarnOnce($"{root.Path}: a clip changes '{track.Property}' of '{track.Path}', which doesn't exist");
        return binding;
    }

    /// <summary>Validates a track independently of any object; null when it is valid.</summary>
    public static (object Part, string Message)? FindError(ClipTrack track)
    {
        if (GetValueType(track.Property) is not { } type)
            return (
                track,
                $"property is \"{track.Property}\", expected position, rotation, scale, active or Component.Member"
            );
        // Stops at the first bad key and returns that key, not the track, as the part at fault.
        foreach (var key in track.Keys)
            if (!TryRead(type, key.Value, out _, out string expected))
                return (key, $"value is \"{key.Value}\", expected {expected}");
        return null;
    }

    /// <summary>
    /// For example, a scale of "2" is read as "2 2 2", while "1 2 3" contains spaces and is read as
    /// it stands.
    /// </summary>
    protected static bool TryRead(Type type, string text, out object? value, out string expected)
    {
        // a single number applies to all three axes
        if (type == typeof(Vector3) && !text.Contains(' '))
            text = $"{text} {text} {text}";
        return ContentValues.TryRead(type, text, out value, out expected);
    }

    /// <summary>
    /// The four built-in names need no world. Otherwise "A.B" must name a known component and a
    /// settable property of an animatable type; "A" or "A.B.C" fails the two-part pattern and gives
    /// null.
    /// </summary>
    private static Type? GetValueType(string property) =>
        property switch
        {
            "position" or "rotation" or "scale" => typeof(Vector3),
            "active" => typeof(bool),
            _ => property.Split('.') is [var component, var member]
            && World.Current.Content.Types.Find(component) is { } type
            && FindProperty(type, member)?.PropertyType is { } found
            && AnimatableTypes.Contains(found)
                ? found
                : null,
        };

    /// <summary>
    /// Ignores the case of the member name.
    /// </summary>
    private static PropertyInfo? FindProperty(Type component, string name) =>
        component.GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase)
            is { SetMethod: not null } found
            ? found
            : null;

    private static TrackBinding? CreateForMember(ClipTrack track, SceneObject target)
    {
        string[] names = track.Property.Split('.');
        // The first component whose type name matches exactly, case included, decides: if it lacks
        // the property, later components aren't tried.
        foreach (var component in target.Components)
        {
            if (names.Length != 2 || component.GetType().Name != names[0])
                continue;
            if (FindProperty(component.GetType(), names[1]) is not { SetMethod: { } setter } property)
                return null;
            var type = property.PropertyType;
            // The delegate is bound to this component, so applying a value calls the setter
            // without reflection.
            if (type == typeof(float))
                return new ClipCurve<float>(track, setter.CreateDelegate<Action<float>>(component), float.Lerp);
            if (type == typeof(Color))
                return new ClipCurve<Color>(track, setter.CreateDelegate<Action<Color>>(component), Color.Lerp);
            if (type == typeof(Vector2))
                return new ClipCurve<Vector2>(track, setter.CreateDelegate<Action<Vector2>>(component), Vector2.Lerp);
            if (type == typeof(bool))
                return new ClipCurve<bool>(track, setter.CreateDelegate<Action<bool>>(component), null);
            return type == typeof(Sprite)
                ? new ClipCurve<Sprite?>(track, setter.CreateDelegate<Action<Sprite?>>(component), null)
                : null;
        }
        return null;
    }
}
