namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Objects;

/// <summary>Mutually exclusive toggles.</summary>
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> members = [];

    /// <summary>Whether a player may switch off the one that is on.</summary>
    public bool MayBeEmpty { get; set; }

    /// <summary>The toggle that is on.</summary>
    public Toggle? Current => members.Find(static toggle => toggle.IsOn);

    internal void Join(Toggle toggle)
    {
        if (members.Contains(toggle))
            return;
        members.Add(toggle);
        if (toggle.IsOn)
            SwitchOthersOff(toggle, isTold: false);
    }

    internal void Leave(Toggle toggle) => members.Remove(toggle);

    internal void SwitchOthersOff(Toggle on, bool isTold)
    {
        // a handler may switch, add or remove toggles
        for (int i = members.Count - 1; i >= 0; i--)
            if (i < members.Count && members[i] != on && members[i].IsOn)
                members[i].SwitchOffForOther(isTold);
    }
}
