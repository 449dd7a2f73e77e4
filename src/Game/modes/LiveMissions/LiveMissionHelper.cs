namespace Marchwyn.LiveMission;

/// <summary>Points a new player at something that matters in the live mission that runs.</summary>
public sealed class LiveMissionHelper : Component
{
    private bool objectIsVisible = true;

    /// <summary>What it points at is there, or gone.</summary>
    public void SetVisible(bool visible) => objectIsVisible = visible;
}
