namespace Marchwyn.Engine.Data;

using Marchwyn.Engine.Content;

/// <summary>Follows the reading of a JSON text, and remembers where it first didn't fit.</summary>
internal sealed class JsonCheck(bool allowsUnknownNames, bool allowsPartialValues)
{
    // member names and list indices, from the outermost value inwards
    private readonly List<object> path = [];

    /// <summary>Whether a list or record with a mistake in it is taken without the wrong member.</summary>
    public bool AllowsPartialValues => allowsPartialValues;

    /// <summary>The first mistake.</summary>
    public (object[] Path, string Message)? Mistake { get; private set; }

    public int MistakeCount { get; private set; }

    public void Enter(object place) => path.Add(place);

    public void Leave() => path.RemoveAt(path.Count - 1);

    public void ReportValue(JSONObject json, Type type)
    {
        ContentValues.TryRead(type, "", out _, out string expected);
        string value = json.IsObject || json.IsArray ? "" : $" is {json.ToText()}";
        Report($"{DescribePath()}{value}, expected {expected}");
    }

    public void ReportUnknownNames(JSONObject json, Type type, IEnumerable<string> known)
    {
        if (allowsUnknownNames || json.Names.Except(known).FirstOrDefault() is not { } unknown)
            return;
        Enter(unknown);
        Report($"{DescribePath()} is unknown, {type.Name} has no such value");
        Leave();
    }

    public void ReportLength(string name, int expected)
    {
        Enter(name);
        Report($"{DescribePath()} is too short, expected {expected} values");
        Leave();
    }

    private void Report(string message)
    {
        Mistake ??= ([.. path], message);
        MistakeCount++;
    }

    private string DescribePath() =>
        path.Count == 0
            ? "the text"
            : string.Concat(path.Select(static place => place is int ? $"[{place}]" : $".{place}")).TrimStart('.');
}
