/*
 * Keeps one static list for all instances, so the lines show the order of hooks across objects, as
 * in "a.created b.created"; Take joins them and empties the list, so the next call returns only
 * newer ones.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Objects;

/// <summary>Records its hooks, so that a test can check their order.</summary>
internal class Diary : Component
{
    public static List<string> Lines { get; } = [];

    public static string Take()
    {
        string all = string.Join(' ', Lines);
        Lines.Clear();
        return all;
    }

    protected void Write(string what) => Lines.Add($"{Name}.{what}");

    protected override void Created() => Write("created");

    protected override void Enabled() => Write("enabled");

    protected override void Started() => Write("started");

    protected override void Disabled() => Write("disabled");

    protected override void Destroyed() => Write("destroyed");
}
