namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Pointer;

/// <summary>On or off. In a group only one is on.</summary>
public sealed class Toggle : Control
{
    private bool isOn;
    private ToggleGroup? group;

    /// <summary>Setting it from code raises no event, not even on the toggle that the group turns off.</summary>
    public bool IsOn
    {
        get => isOn;
        set => SetOn(value, notify: false);
    }

    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Remove(this);
            group = value;
            if (IsRunning)
                group?.Add(this);
        }
    }

    /// <summary>Active only while the toggle is on.</summary>
    public SceneObject? Mark { get; set; }

    /// <summary>Active only while the toggle is off.</summary>
    public SceneObject? OffMark { get; set; }

    /// <summary>Raised when a player switches it.</summary>
    public event Action<bool>? Changed;

    protected internal override void PointerClicked(PointerEvent pointer)
    {
        base.PointerClicked(pointer);
        if (IsUsable)
            SetOn(!isOn, notify: true);
    }

    protected internal override void Enabled()
    {
        group?.Add(this);
        UpdateMarks();
    }

    protected internal override void Disabled()
    {
        base.Disabled();
        group?.Remove(this);
    }

    internal void SetOn(bool on, bool notify)
    {
        if (isOn == on || (!on && notify && group is { CanBeEmpty: false }))
            return;
        isOn = on;
        UpdateMarks();
        // the old one reports off before the new one reports on
        if (on)
            group?.TurnOthersOff(this, notify);
        if (notify)
            SafeCall.Raise(this, Changed, on);
    }

    internal void TurnOffByGroup(bool notify)
    {
        isOn = false;
        UpdateMarks();
        if (notify)
            SafeCall.Raise(this, Changed, false);
    }

    private void UpdateMarks()
    {
        Mark?.SetActive(isOn);
        OffMark?.SetActive(!isOn);
    }
}
