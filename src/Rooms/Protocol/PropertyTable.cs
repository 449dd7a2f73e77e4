namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// Custom properties of a room or a player: typed values by string key. Merging a null removes a property.
/// </summary>
public sealed class PropertyTable : Dictionary<string, object?>
{
    public PropertyTable()
        : base(StringComparer.Ordinal) { }

    public PropertyTable(IEnumerable<KeyValuePair<string, object?>> values)
        : base(values, StringComparer.Ordinal) { }

    /// <summary>The value if it exists and has that type, else the fallback.</summary>
    public T? Get<T>(string key, T? fallback = default) =>
        TryGetValue(key, out var value) && value is T typed ? typed : fallback;

    public void Merge(PropertyTable changes)
    {
        foreach (var (key, value) in changes)
        {
            if (value is null)
                Remove(key);
            else
                this[key] = RoomValue.Normalize(value);
        }
    }

    /// <summary>Whether every expected property exists with an equal value.</summary>
    public bool Matches(PropertyTable expected)
    {
        foreach (var (key, value) in expected)
        {
            if (!TryGetValue(key, out var own) || !RoomValue.AreEqual(own, RoomValue.Normalize(value)))
                return false;
        }
        return true;
    }
}
