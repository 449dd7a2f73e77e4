namespace Marchwyn.UI;

/// <summary>A spinner of fading dots, with a label for what is awaited.</summary>
public sealed class WaitingSpinner : Component
{
    private const float StepSeconds = 0.1f;

    private Action? cancel;

    public List<Image> Dots { get; set; } = [];
    public Text WaitingForText { get; set; }

    public bool CanCancel => cancel is not null;

    public void SetWaitingForType(bool activate, WaitingForType waitingFor)
    {
        SetCancel(null);
        WaitingForText.Value =
            waitingFor == WaitingForType.None ? "" : Helpers.GetLocalizedString("WaitingFor." + waitingFor);
    }

    /// <summary>Lets a click or Escape end the current wait. The spinner then also covers an open popup.</summary>
    public void AllowCancel(string captionTerm, Action onCancel)
    {
        SetCancel(onCancel);
        WaitingForText.Value = Helpers.GetLocalizedString(captionTerm);
    }

    public void ActionCancel() => cancel?.Invoke();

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

    private void SetCancel(Action? onCancel)
    {
        cancel = onCancel;
        Object.GetRequired<Button>().IsEnabled = Object.GetRequired<Canvas>().HasOwnOrder = CanCancel;
    }
}
