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
        set => Switch(value, isTold: false);
    }

    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Leave(this);
            group = value;
            if (IsRunning)
                group?.Join(this);
        }
    }

    /// <summary>Active only while the toggle is on.</summary>
    public SceneObject? Mark { get; set; }

    /// <summary>Active only while the toggle is off.</summary>
    public SceneObject? OffMark { get; set; }

    /// <summary>Raised when a player switches it.</summary>
    public event Action<bool>? Changed;

    protected internal override void PointerClicked(Touch touch)
    {
        if (IsUsable)
            Switch(!isOn, isTold: true);
    }

    protected internal override void Enabled()
    {
        group?.Join(this);
        ShowMarks();
    }

    protected internal override void Disabled()
    {
        base.Disabled();
        group?.Leave(this);
    }

    internal void Switch(bool on, bool isTold)
    {
        if (isOn == on || (!on && isTold && group is { MayBeEmpty: false }))
            return;
        isOn = on;
        ShowMarks();
        // the old one reports off before the new one reports on
        if (on)
            group?.SwitchOthersOff(this, isTold);
        if (isTold)
            Guard.Raise(this, Changed, on);
    }

    internal void SwitchOffForOther(bool isTold)
    {
        isOn = false;
        ShowMarks();
        if (isTold)
            Guard.Raise(this, Changed, false);
    }

    private void ShowMarks()
    {
        Mark?.SetActive(isOn);
        OffMark?.SetActive(!isOn);
    }
}
