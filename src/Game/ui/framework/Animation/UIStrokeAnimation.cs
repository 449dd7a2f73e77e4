/*
 * Reveals a brush stroke each time the object is enabled. PlayAnimation first calls Reset, which
 * hides the stroke and its content, and then starts delayed fill and fade tweens.
 * PlayHideAnimation fades them out and leaves it to a delayed Reset to restore the starting state.
 * The tweens are collected in activeTweens, so that Reset can stop them before it sets the colors
 * and the fill.
 */
namespace Marchwyn.UI;

/// <summary>Fills a brush stroke from the left, then fades in its content.</summary>
public sealed class UIStrokeAnimation : Component
{
    private const float StrokeSeconds = 0.25f;

    private readonly List<Tween> activeTweens = [];
    private Image strokeImage;

    /// <summary>When set, all texts and images below the object fade in after the stroke.</summary>
    public SceneObject? Child { get; set; }

    public void Reset()
    {
        activeTweens.ForEach(static tween => tween.Stop());
        activeTweens.Clear();
        // A hide may have scheduled this method; left pending, that call would blank an animation
        // started within the next half second.
        CancelCalls(nameof(Reset));
        if (Child is not null)
            ForEachGraphic(static graphic => graphic.Color = Color.Clear);
        strokeImage.FillFrom = FillFrom.Left;
        strokeImage.Fill = 0;
        strokeImage.Color = Color.Clear;
    }

    public void PlayAnimation()
    {
        Reset();
        activeTweens.Add(strokeImage.FillTo(1, StrokeSeconds).Delay(0.1f));
        activeTweens.Add(strokeImage.FadeTo(1, StrokeSeconds).Delay(0.1f));
        // The stroke ends at 0.1 + 0.25 = 0.35 seconds, so the content starts 0.1 seconds after
        // it.
        if (Child is not null)
            ForEachGraphic(graphic => FadeTo(graphic, 1, StrokeSeconds, 0.45f));
    }

    [PublicAPI]
    public void PlayHideAnimation()
    {
        activeTweens.Add(strokeImage.FadeTo(0, StrokeSeconds).Delay(0.25f));
        if (Child is not null)
            ForEachGraphic(graphic => FadeTo(graphic, 0, 0.15f, 0.25f));
        // The stroke's fade ends at 0.25 + 0.25 = 0.5 seconds, so nothing visible is cut off when
        // the fill returns to 0.
        CallLater(nameof(Reset), 0.5f);
    }

    protected override void Created()
    {
        // Reset uses the image, so it has to be found first.
        strokeImage = Object.GetRequired<Image>();
        Reset();
    }

    protected override void Enabled() => PlayAnimation();

    protected override void Disabled() => Reset();

    /// <summary>
    /// Child only switches the fading on: the search starts at this object. Inactive graphics are
    /// included, so that they too have the right color when they are activated.
    /// </summary>
    private void ForEachGraphic(Action<IColored> action) =>
        Object.GetAllInChildren<IColored>(includeInactive: true).ForEach(action);

    private void FadeTo(IColored graphic, float alpha, float seconds, float delay) =>
        activeTweens.Add(
            Tweens
                .Value(
                    this,
                    () => graphic.Color.A,
                    value => graphic.Color = graphic.Color.WithAlpha(value),
                    alpha,
                    seconds
                )
                .Delay(delay)
        );
}
