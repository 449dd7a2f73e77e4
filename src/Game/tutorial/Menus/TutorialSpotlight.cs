namespace Marchwyn.Tutorial;

/// <summary>
/// Dims and blocks the menus except for one control, and points at it. The control stays where it is in the tree: a
/// nested canvas draws it above the shade.
/// </summary>
public sealed class TutorialSpotlight : Component
{
    private const float FadeSeconds = 0.25f;

    /// <summary>Where the fingertip rests, as a fraction of the control's size: clear of a centred label.</summary>
    private static readonly Vector2 TouchPoint = new(0.8f, 0.38f);
    private static readonly Vector2 GlowMargin = new(170);

    // the last one has the spotlight
    private static readonly List<TutorialFocus> Focuses = [];

    private Canvas? lifted;

    public static TutorialSpotlight Instance { get; private set; }

    public CanvasGroup Shade { get; set; }

    /// <summary>The light behind the control.</summary>
    public Rect Glow { get; set; }

    /// <summary>Its position is the fingertip.</summary>
    public SceneObject Pointer { get; set; }

    /// <summary>The canvas order of the control: above the shade, below the pointer.</summary>
    public int TargetOrder { get; set; }

    /// <summary>The control that is pointed at, if any.</summary>
    public SceneObject? Target => lifted.OrNull()?.Object;

    /// <summary>Answers a click beside the control.</summary>
    public void ActionOnMiss()
    {
        Tweens.Stop(Pointer, complete: true);
        Pointer.PunchScale(new Vector3(0.35f), 0.35f, vibrato: 4);
    }

    internal static void Add(TutorialFocus focus) => Focuses.Add(focus);

    internal static void Remove(TutorialFocus focus) => Focuses.Remove(focus);

    protected override void Created() => Instance = this;

    protected override void LateFrame()
    {
        var target = FindTarget();
        if (target != Target)
            Lift(target);
        Shade.Object.SetActive(target is not null);
        Pointer.SetActive(target is not null);
        Shade.Alpha = target is null ? 0 : Math.Min(Shade.Alpha + Time.Delta / FadeSeconds, 1);
        if (target is null)
            return;
        // the control may still be sliding in
        var (min, size) = (target.Rect.Min, target.Rect.Max - target.Rect.Min);
        Pointer.Position = target.ToWorld(new Vector3(min + size * TouchPoint, 0));
        Glow.Object.Position = target.ToWorld(new Vector3(min + size / 2, 0));
    }

    private static SceneObject? FindTarget() =>
        Focuses.Count > 0
        && Focuses[^1].Target.OrNull() is { IsActive: true } target
        && !UIFeedbackController.Instance.IsAnyFeedbackScreenOpen()
        && !ZurazUIDialog.IsShown
            ? target
            : null;

    private void Lift(SceneObject? target)
    {
        lifted.OrNull()?.HasOwnOrder = false;
        lifted = null;
        if (target is null)
            return;
        lifted = target.Get<Canvas>() ?? target.Add<Canvas>();
        (lifted.HasOwnOrder, lifted.Order) = (true, TargetOrder);
        Glow.Size = (target.Rect.Max - target.Rect.Min) * 1.3f + GlowMargin;
    }
}
