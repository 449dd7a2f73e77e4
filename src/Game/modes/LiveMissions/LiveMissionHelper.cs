namespace Marchwyn.LiveMission;

/// <summary>Shows a new player an object that matters in the current live mission.</summary>
public sealed class LiveMissionHelper : Component
{
    private bool objectIsVisible = true;

    /// <summary>Sets whether the target object is visible.</summary>
    public void SetVisible(bool visible) => objectIsVisible = visible;
}
