namespace Marchwyn.UI;

/// <summary>Shows a list of sprites, one a frame, and signals the end.</summary>
public sealed class UISpriteAnimation : Component
{
    private Routine? animEnumerator;

    public Image Image { get; set; }
    public List<Sprite> Sprites { get; set; } = [];
    public bool Loop { get; set; }
    public float LoopDelay { get; set; } = 5;
    public float Delay { get; set; } = 0.5f;

    /// <summary>Receives the message "Trigger" after the last sprite.</summary>
    public SceneObject? CallOnCompleteGo { get; set; }

    /// <summary>Activated after the last sprite.</summary>
    public SceneObject? FxOnComplete { get; set; }

    protected override void Enabled()
    {
        // a sprite that is first drawn in its own frame would miss it
        foreach (var sprite in Sprites.Distinct())
            Image.Upcoming.Enqueue(sprite);
        animEnumerator = StartRoutine(Play());
    }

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
