/*
 * Gathers the hooks of all instances in one static list, so their order across objects can be
 * compared as text; Drain returns the lines since the last call and empties the list, so tests
 * also use it to drop earlier lines.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Objects;

/// <summary>Records its hooks, so that a test can check their order.</summary>
internal class HookRecorder : Component
{
    public static List<string> Lines { get; } = [];

    public static string Drain()
    {
        string all = string.Join(' ', Lines);
        Lines.Clear();
        return all;
    }

    protected void Write(string hook) => Lines.Add($"{Name}.{hook}");

    protected override void Created() => Write("created");

    protected override void Enabled() => Write("enabled");

    protected override void Started() => Write("started");

    protected override void Disabled() => Write("disabled");

    protected override void Destroyed() => Write("destroyed");
}
