/*
 * Finds by reflection which properties, fields and events content can set on a type, and wraps
 * each in a delegate that sets it. The constructor fills the table and then works out the required
 * properties by reading them on a fresh sample object, so the type's own constructor runs here
 * too.
 */
namespace Marchwyn.Engine.Content;

using System.Reflection;

/// <summary>The public members of a class that content can set, by case-insensitive name.</summary>
internal sealed class MemberTable
{
    private readonly Dictionary<string, ContentMember> byName = new(StringComparer.OrdinalIgnoreCase);

    public MemberTable(Type type)
    {
        foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public))
            if (property.SetMethod is { IsPublic: true } && property.GetIndexParameters().Length == 0)
                byName[property.Name] = new ContentMember(property.Name, property.PropertyType, property.SetValue);
        // Fields come after properties, and events after both, so the last one wins where names
        // differ only in case.
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            if (!field.IsInitOnly)
                byName[field.Name] = new ContentMember(field.Name, field.FieldType, field.SetValue);
        // Setting an event adds a handler instead of replacing one, so repeated sets add up.
        foreach (var eventInfo in type.GetEvents(BindingFlags.Instance | BindingFlags.Public))
            byName[eventInfo.Name] = new ContentMember(
                eventInfo.Name,
                eventInfo.EventHandlerType!, // events of C# have a handler type
                (target, handler) => eventInfo.AddEventHandler(target, (Delegate?)handler)
            );
        Required = FindRequired(type);
    }

    /// <summary>Non-nullable members without a default value.</summary>
    public IReadOnlyList<string> Required { get; }

    public IEnumerable<string> Names => byName.Keys;

    public ContentMember? Find(string name) => byName.GetValueOrDefault(name);

    private static List<string> FindRequired(Type type)
    {
        object sample = Activator.CreateInstance(type)!; // components and records have such a constructor
        var nullability = new NullabilityInfoContext();
        var required = new List<string>();
        // A non-nullable string property without an initializer is null on the sample and so
        // becomes required; one with a default text doesn't, nor does a nullable or value-type
        // one. DeclaredOnly leaves out inherited properties.
        foreach (
            var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
        )
            if (
                !property.PropertyType.IsValueType
                && property.SetMethod is { IsPublic: true }
                && property.GetMethod is not null
                && property.GetIndexParameters().Length == 0
                && nullability.Create(property).WriteState == NullabilityState.NotNull
                && GetValueOrPlaceholder(property, sample) is null
            )
                required.Add(property.Name);
        return required;
    }

    /// <summary>
    /// A getter that throws yields a placeholder, which counts as a default value because it isn't
    /// null.
    /// </summary>
    private static object? GetValueOrPlaceholder(PropertyInfo property, object sample)
    {
        try
        {
            return property.GetValue(sample);
        }
        catch (TargetInvocationException)
        {
            return ""; // a computed property, which content doesn't set
        }
    }
}
