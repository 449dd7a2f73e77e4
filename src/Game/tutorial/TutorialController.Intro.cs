namespace Marchwyn.Tutorial;

/// <summary>The scripted battle of four heroes that opens the game.</summary>
public sealed partial class TutorialController
{
    public IEnumerator<Wait> CreateIntroBots()
    {
        yield break;
    }
}
