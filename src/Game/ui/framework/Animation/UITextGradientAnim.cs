/*
 * Tints the glyphs of a text one by one around a moving highlight position. A sweep runs
 * SetHighlight from MinValue to MaxValue; its end handler moves the highlight back to the start
 * and, with AutoPlay, schedules another sweep after a random wait. Disabling the component cancels
 * the scheduled sweeps.
 */
namespace Marchwyn.UI;

/// <summary>Sweeps a highlight over its text, at random intervals or on Trigger.</summary>
public sealed class UITextGradientAnim : Component
{
    private static readonly Color HighlightColor = Color.Hex("#fffbe0");

    private Text text;

    public bool AutoPlay { get; set; }
    public float MinTime { get; set; } = 5;
    public float MaxTime { get; set; } = 7;
    public float Duration { get; set; } = 0.5f;

    // the start and end of a sweep; the text spans -1 to 1
    public float MinValue { get; set; } = -2;
    public float MaxValue { get; set; } = 2;

    [PublicAPI]
    public void Trigger() => AnimateGradient();

    protected override void Created() => text = Object.GetRequired<Text>();

    protected override void Enabled()
    {
        OnCompleteTween();
        if (AutoPlay)
            ScheduleSweep();
    }

    protected override void Disabled() => CancelCalls();

    private void ScheduleSweep() => CallLater(nameof(AnimateGradient), RandomNumbers.Shared.Range(MinTime, MaxTime));

    private void AnimateGradient() =>
        Tweens.Number(MinValue, MaxValue, Duration, SetHighlight, this).OnEnd(OnCompleteTween);

    private void OnCompleteTween()
    {
        SetHighlight(MinValue);
        if (AutoPlay)
            ScheduleSweep();
    }

    private void SetHighlight(float position)
    {
        // The minimum of 1 prevents a division by zero while the text has no width.
        float half = Math.Max(1, text.Rect.Width / 2);
        // The weight falls from 1 at the highlight to 0 at half a unit away. In a text 200 wide, a
        // glyph at x = 50 lies at 0.5: it is fully lit at position 0.5, half lit at 0.25 and plain
        // at 0. At -2 and 2, the default ends, no glyph within the text is lit.
        foreach (ref var glyph in text.Glyphs)
            glyph.Color = Color.Lerp(
                text.Color,
                HighlightColor,
                Math.Max(0, 1 - 2 * Math.Abs(glyph.Center.X / half - position))
            );
    }
}
