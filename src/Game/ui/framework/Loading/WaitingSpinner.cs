namespace Marchwyn.UI;

/// <summary>A spinner of fading dots, with a label for what is awaited.</summary>
public sealed class WaitingSpinner : Component
{
    private const float StepSeconds = 0.1f;

    public List<Image> Dots { get; set; } = [];
    public Text WaitingForText { get; set; }

    public void SetWaitingForType(bool activate, WaitingForType waitingFor) =>
        WaitingForText.Value =
            waitingFor == WaitingForType.None ? "" : Helpers.GetLocalizedString("WaitingFor." + waitingFor);

    /// <summary>Highlights the dots in an endless cycle, starting with this one.</summary>
    public IEnumerator<Wait> HighlightDot(int i)
    {
        for (; ; i = (i + 1) % Dots.Count)
        {
            Dots[i].Color = Color.White;
            yield return Wait.Seconds(StepSeconds);
        }
    }

    protected override void Enabled() => StartRoutine(HighlightDot(0));

    protected override void Disabled() => StopRoutines();

    protected override void Frame()
    {
        foreach (var dot in Dots)
            dot.Color = dot.Color.WithAlpha(Math.Max(0, dot.Color.A - Time.Delta));
    }
}
