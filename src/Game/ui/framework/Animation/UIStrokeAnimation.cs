namespace Marchwyn.UI;

/// <summary>A brush stroke that draws itself, and what is written on it.</summary>
public sealed class UIStrokeAnimation : Component
{
    private const float StrokeSeconds = 0.25f;

    private readonly List<Tween> running = [];
    private Image strokeImage;

    /// <summary>When set, all that lies on the stroke appears after it.</summary>
    public SceneObject? Child { get; set; }

    public void Reset()
    {
        running.ForEach(static tween => tween.Stop());
        running.Clear();
        CancelCalls(nameof(Reset));
        if (Child is not null)
            Change(static picture => picture.Color = Color.Clear);
        strokeImage.FillFrom = FillFrom.Left;
        strokeImage.Fill = 0;
        strokeImage.Color = Color.Clear;
    }

    public void PlayAnimation()
    {
        Reset();
        running.Add(strokeImage.FillTo(1, StrokeSeconds).Delay(0.1f));
        running.Add(strokeImage.FadeTo(1, StrokeSeconds).Delay(0.1f));
        if (Child is not null)
            Change(picture => FadeTo(picture, 1, StrokeSeconds, 0.45f));
    }

    public void PlayHideAnimation()
    {
        running.Add(strokeImage.FadeTo(0, StrokeSeconds).Delay(0.25f));
        if (Child is not null)
            Change(picture => FadeTo(picture, 0, 0.15f, 0.25f));
        CallLater(nameof(Reset), 0.5f);
    }

    protected override void Created()
    {
        strokeImage = Object.Need<Image>();
        Reset();
    }

    protected override void Enabled() => PlayAnimation();

    protected override void Disabled() => Reset();

    private void Change(Action<IColored> change) =>
        Object.GetAllInChildren<IColored>(inactiveToo: true).ForEach(change);

    private void FadeTo(IColored picture, float alpha, float seconds, float delay) =>
        running.Add(
            Tweens
                .Value(
                    this,
                    () => picture.Color.A,
                    value => picture.Color = picture.Color.WithAlpha(value),
                    alpha,
                    seconds
                )
                .Delay(delay)
        );
}
