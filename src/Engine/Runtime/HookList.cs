namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Objects;

/// <summary>
/// A component list that can change during iteration: additions wait for the next run, removals are skipped.
/// </summary>
internal sealed class HookList
{
    private readonly List<Component?> members = new(256);
    private readonly Dictionary<Component, int> places = new(256);
    private int walks;
    private int gaps;

    public void Add(Component component)
    {
        // compact here too, or a list that rarely runs would grow forever
        if (walks == 0 && gaps > 256 && gaps > places.Count)
            Close();
        places[component] = members.Count;
        members.Add(component);
    }

    public void Remove(Component component)
    {
        if (!places.Remove(component, out int place))
            return;
        members[place] = null;
        gaps++;
    }

    public void Run(Action<Component> hook)
    {
        if (walks == 0 && gaps > 0)
            Close();
        int count = members.Count;
        walks++;
        for (int i = 0; i < count; i++)
            if (members[i] is { } component)
                Guard.Run(component, hook);
        walks--;
    }

    private void Close()
    {
        int to = 0;
        for (int from = 0; from < members.Count; from++)
        {
            if (members[from] is not { } component)
                continue;
            members[to] = component;
            places[component] = to++;
        }
        members.RemoveRange(to, members.Count - to);
        gaps = 0;
    }
}
