namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Objects;

/// <summary>
/// A component list that can change during iteration: additions wait for the next run, removals are skipped.
/// </summary>
internal sealed class HookList
{
    private readonly List<Component?> components = new(256);
    private readonly Dictionary<Component, int> indices = new(256);
    private int iterationDepth;
    private int gaps;

    public void Add(Component component)
    {
        // compact here too, or a list that rarely runs would grow forever
        if (iterationDepth == 0 && gaps > 256 && gaps > indices.Count)
            Compact();
        indices[component] = components.Count;
        components.Add(component);
    }

    public void Remove(Component component)
    {
        if (!indices.Remove(component, out int index))
            return;
        components[index] = null;
        gaps++;
    }

    public void Run(Action<Component> hook)
    {
        // skipping a few gaps is cheaper than renumbering the components behind them
        if (iterationDepth == 0 && gaps > indices.Count / 4)
            Compact();
        int count = components.Count;
        iterationDepth++;
        for (int i = 0; i < count; i++)
            if (components[i] is { } component)
                SafeCall.Run(component, hook);
        iterationDepth--;
    }

    private void Compact()
    {
        int to = 0;
        for (int from = 0; from < components.Count; from++)
        {
            if (components[from] is not { } component)
                continue;
            components[to] = component;
            indices[component] = to++;
        }
        components.RemoveRange(to, components.Count - to);
        gaps = 0;
    }
}
