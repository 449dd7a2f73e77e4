namespace Marchwyn.Engine.Data;

using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

/// <summary>
/// A JSON value of any kind. Object members keep their order. A missing member is C# null; a JSON null is a value of
/// kind <see cref="JSONKind.Null"/>.
/// </summary>
public sealed partial class JSONObject : IEnumerable<JSONObject>
{
    private readonly OrderedDictionary<string, JSONObject>? members;
    private readonly List<JSONObject>? items;

    // a string's value, or a number's original digits, so that no precision is lost
    private readonly string scalar = "";

    /// <summary>An empty object; fill it with <c>new JSONObject { ["Gold"] = 5 }</c>.</summary>
    public JSONObject()
    {
        Kind = JSONKind.Object;
        members = [];
    }

    private JSONObject(JSONKind kind, string scalar = "")
    {
        Kind = kind;
        this.scalar = scalar;
        items = kind == JSONKind.Array ? [] : null;
    }

    public static JSONObject Null { get; } = new(JSONKind.Null);

    public JSONKind Kind { get; }
    public bool IsObject => Kind == JSONKind.Object;
    public bool IsArray => Kind == JSONKind.Array;
    public bool IsNull => Kind == JSONKind.Null;

    /// <summary>How many members or items there are; 0 for everything else.</summary>
    public int Count => members?.Count ?? items?.Count ?? 0;

    public IEnumerable<string> Names => members?.Keys ?? Enumerable.Empty<string>();

    /// <summary>A member, or null if it is missing. Setting null removes the member.</summary>
    public JSONObject? this[string name]
    {
        get => members != null && members.TryGetValue(name, out var value) ? value : null;
        set
        {
            var target = members ?? throw new InvalidOperationException($"a JSON {Kind} has no members to set");
            if (value == null)
                target.Remove(name);
            else
                target[name] = value;
        }
    }

    /// <summary>An array item, or null if the index is out of range.</summary>
    public JSONObject? this[int index] => items != null && index >= 0 && index < items.Count ? items[index] : null;

    public static JSONObject CreateArray(params IEnumerable<JSONObject> values)
    {
        var array = new JSONObject(JSONKind.Array);
        array.items!.AddRange(values); // an array always has its list
        return array;
    }

    [return: NotNullIfNotNull(nameof(value))]
    public static implicit operator JSONObject?(string? value) => value == null ? null : new(JSONKind.Text, value);

    public static implicit operator JSONObject(bool value) => new(value ? JSONKind.True : JSONKind.False);

    public static implicit operator JSONObject(int value) => Number(value);

    public static implicit operator JSONObject(uint value) => Number(value);

    public static implicit operator JSONObject(long value) => Number(value);

    public static implicit operator JSONObject(ulong value) => Number(value);

    // JSON has no infinity or NaN
    public static implicit operator JSONObject(float value) => float.IsFinite(value) ? Number(value) : Null;

    public static implicit operator JSONObject(double value) => double.IsFinite(value) ? Number(value) : Null;

    public bool Has(string name) => members != null && members.ContainsKey(name);

    public void Add(JSONObject item)
    {
        var target = items ?? throw new InvalidOperationException($"a JSON {Kind} has no items to add to");
        target.Add(item);
    }

    /// <summary>The items of an array, or the values of an object's members.</summary>
    public IEnumerator<JSONObject> GetEnumerator() =>
        (members?.Values ?? items ?? Enumerable.Empty<JSONObject>()).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private static JSONObject Number(IFormattable value) =>
        new(JSONKind.Number, value.ToString(null, CultureInfo.InvariantCulture));
}
