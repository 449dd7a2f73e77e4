namespace Marchwyn.UI;

/// <summary>Plays the cut scene that precedes the hero screen.</summary>
public sealed class CutsceneController : Component
{
    public static CutsceneController Instance { get; private set; }

    public void ShowCutscene(GameScreen screen) { }

    protected override void Created() => Instance = this;
}
