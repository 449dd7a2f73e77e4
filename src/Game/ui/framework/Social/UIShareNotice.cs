namespace Marchwyn.UI;

/// <summary>A line that says where a shared text went, because the clipboard shows nothing by itself.</summary>
public sealed class UIShareNotice : Component
{
    public SceneObject Line { get; set; }
    public Text Label { get; set; }
    public float Seconds { get; set; } = 4;

    protected override void Enabled() => ShareController.OnShared += HandleOnShared;

    protected override void Disabled() => ShareController.OnShared -= HandleOnShared;

    private void HandleOnShared(bool isShared)
    {
        StopRoutines();
        Label.Term = isShared ? "Social.Share.Copied" : "Social.Share.Failed";
        StartRoutine(Show());
    }

    private IEnumerator<Wait> Show()
    {
        // a second share pops the line up again
        Line.SetActive(false);
        Line.SetActive(true);
        yield return Wait.Seconds(Seconds);
        Line.SetActive(false);
    }
}
