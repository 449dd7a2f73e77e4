namespace Marchwyn.UI;

/// <summary>The cut scenes of a league's start and end.</summary>
public sealed class UICutSceneArena : Component
{
    /// <summary>Plays the finish cut scene, and ends when it has closed.</summary>
    public static IEnumerator<Wait> PlayFinish(int arena, bool won)
    {
        yield break;
    }
}
