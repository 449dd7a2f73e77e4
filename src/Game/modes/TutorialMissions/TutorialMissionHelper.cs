namespace Marchwyn.Modes;

/// <summary>Points a new player at something that matters in his tutorial mission.</summary>
public sealed class TutorialMissionHelper : Component
{
    private bool objectIsVisible = true;

    /// <summary>What it points at is there, or gone.</summary>
    public void SetVisible(bool visible) => objectIsVisible = visible;
}
