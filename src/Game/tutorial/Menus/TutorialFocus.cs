namespace Marchwyn.Tutorial;

/// <summary>While its object is active, the <see cref="TutorialSpotlight"/> is on its target.</summary>
public sealed class TutorialFocus : Component
{
    /// <summary>The control to press; by default the parent.</summary>
    public SceneObject? Target
    {
        get => field ?? Object.Parent;
        set;
    }

    protected override void Enabled() => TutorialSpotlight.Add(this);

    protected override void Disabled() => TutorialSpotlight.Remove(this);
}
