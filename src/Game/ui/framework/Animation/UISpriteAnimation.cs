namespace Marchwyn.UI;

/// <summary>Shows pictures one after the other, one a frame, and tells when it has shown them all.</summary>
public sealed class UISpriteAnimation : Component
{
    private Routine? animEnumerator;

    public Image Image { get; set; }
    public List<Sprite> Sprites { get; set; } = [];
    public bool Loop { get; set; }
    public float LoopDelay { get; set; } = 5;
    public float Delay { get; set; } = 0.5f;

    /// <summary>Whoever on it knows "Trigger" hears of the end …</summary>
    public SceneObject? CallOnCompleteGo { get; set; }

    /// <summary>… and this appears.</summary>
    public SceneObject? FxOnComplete { get; set; }

    protected override void Enabled() => animEnumerator = StartRoutine(Play());

    protected override void Disabled() => animEnumerator?.Stop();

    private IEnumerator<Wait> Play()
    {
        yield return Wait.Seconds(Delay);
        float frameSeconds = Time.Delta;
        do
        {
            foreach (var sprite in Sprites)
            {
                Image.Sprite = sprite;
                yield return Wait.Seconds(frameSeconds);
            }
            CallOnCompleteGo?.Send("Trigger");
            FxOnComplete?.SetActive(true);
            if (Loop)
                yield return Wait.Seconds(LoopDelay);
        } while (Loop);
    }
}
