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

    // a string's value, or a number's original digits, so that no precision is lost; null until a record was written
    private string? scalar;

    // what the text consists of, for a value of TextOf
    private readonly JSONObject? record;
    private bool isFrozen;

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

    private JSONObject(JSONObject record)
    {
        Kind = JSONKind.Text;
        this.record = record;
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
            CheckChange();
            if (value == null)
                target.Remove(name);
            else
                target[name] = value;
        }
    }

    private string Scalar => scalar ??= record?.ToText() ?? "";

    /// <summary>An array item, or null if the index is out of range.</summary>
    public JSONObject? this[int index] => items != null && index >= 0 && index < items.Count ? items[index] : null;

    public static JSONObject CreateArray(params IEnumerable<JSONObject> values)
    {
        var array = new JSONObject(JSONKind.Array);
        array.items!.AddRange(values); // an array always has its list
        return array;
    }

    /// <summary>
    /// The record's JSON as a text, which is only written when it is read, maybe on another thread. So the record can't
    /// be changed any more.
    /// </summary>
    public static JSONObject TextOf(JSONObject record)
    {
        record.Freeze();
        return new(record);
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
        CheckChange();
        target.Add(item);
    }

    /// <summary>The items of an array, or the values of an object's members.</summary>
    public IEnumerator<JSONObject> GetEnumerator() =>
        (members?.Values ?? items ?? Enumerable.Empty<JSONObject>()).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void Freeze()
    {
        if (isFrozen)
            return;
        isFrozen = true;
        for (int i = 0; i < Count; i++)
            (members?.GetAt(i).Value ?? items![i]).Freeze(); // whatever has a count has one of them
    }

    private void CheckChange()
    {
        if (isFrozen)
            throw new InvalidOperationException("this JSON record is being saved: change a new one");
    }

    private static JSONObject Number(IFormattable value) =>
        new(JSONKind.Number, value.ToString(null, CultureInfo.InvariantCulture));
}
