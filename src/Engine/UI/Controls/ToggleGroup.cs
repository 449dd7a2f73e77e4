namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Objects;

/// <summary>Mutually exclusive toggles.</summary>
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> toggles = [];

    /// <summary>Whether a player may switch off the one that is on.</summary>
    public bool CanBeEmpty { get; set; }

    internal void Add(Toggle toggle)
    {
        if (toggles.Contains(toggle))
            return;
        toggles.Add(toggle);
        if (toggle.IsOn)
            TurnOthersOff(toggle, notify: false);
    }

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal void TurnOthersOff(Toggle selected, bool notify)
    {
        // a handler may switch, add or remove toggles
        for (int i = toggles.Count - 1; i >= 0; i--)
            if (i < toggles.Count && toggles[i] != selected && toggles[i].IsOn)
                toggles[i].TurnOffByGroup(notify);
    }
}
