namespace Marchwyn.Modes;

/// <summary>Shows a new player an object that matters in the current tutorial mission.</summary>
public sealed class TutorialMissionHelper : Component
{
    private bool objectIsVisible = true;

    /// <summary>Sets whether the target object is visible.</summary>
    public void SetVisible(bool visible) => objectIsVisible = visible;
}
