namespace Marchwyn.LiveMission;

/// <summary>A hint for new players on a battlefield object: a bobbing arrow, a turning circle and a text.</summary>
public abstract class WorldMarker : Component
{
    private const float BobSeconds = 1;
    private const float TurnSeconds = 4;
    private const float YieldSeconds = 0.2f;

    private Tween? moveTween;
    private Tween? rotationTween;
    private Tween? fadeTween;
    private Vector3 startPos;
    private float uprightSize = 1;

    public SpriteRenderer ArrowHelper { get; set; }
    public SpriteRenderer CircleHelper { get; set; }
    public TextRenderer TextMesh { get; set; }
    public float MoveArrowHeight { get; set; } = 1;

    public bool IsShown { get; private set; }

    /// <summary>The object that carries the marker is shown.</summary>
    protected bool ObjectIsVisible { get; set; } = true;

    protected virtual float FadeSeconds => 0;

    protected override void Created()
    {
        startPos = ArrowHelper.Object.LocalPosition;
        SetAlpha(0);
    }

    protected void Show(string term)
    {
        TextMesh.Value = Helpers.GetLocalizedString(term);
        if (IsShown)
            return;
        IsShown = true;
        FadeTo(1);
        moveTween = ArrowHelper
            .Object.MoveAxisTo(1, startPos.Y + MoveArrowHeight, BobSeconds)
            .Ease(Ease.InOutQuad)
            .Loop(pingPong: true);
        rotationTween = Tweens.Number(0, 360, TurnSeconds, Turn, this).Ease(Ease.Linear).Loop();
    }

    protected void Hide()
    {
        if (!IsShown)
            return;
        IsShown = false;
        moveTween?.Stop();
        rotationTween?.Stop();
        ArrowHelper.Object.LocalPosition = startPos;
        FadeTo(0);
    }

    /// <summary>Arrow and text shrink while the text would lie on a badge or on the player's own soldiers.</summary>
    protected override void FixedStep()
    {
        if (!IsShown)
            return;
        var upright = TextMesh.Object.Parent!; // the template puts both into it, and it into the marker
        float scale = upright.Parent!.Scale.X;
        var middle =
            MissionTextSpace.ToPlane(upright.Position) + new Vector2(0, TextMesh.Object.LocalPosition.Y * scale);
        var half = TextMesh.Extent * scale / 2;
        float change = Time.Step / YieldSeconds;
        uprightSize += MissionTextSpace.FindShift(middle - half, middle + half, 0) == 0 ? change : -change;
        uprightSize = Math.Clamp(uprightSize, 0, 1);
        upright.LocalScale = new Vector3(uprightSize);
    }

    private void Turn(float degrees) => CircleHelper.Object.LocalAngles = new Vector3(0, 0, degrees);

    private void FadeTo(float alpha)
    {
        fadeTween?.Stop();
        if (FadeSeconds == 0)
            SetAlpha(alpha);
        else
            fadeTween = Tweens.Number(ArrowHelper.Color.A, alpha, FadeSeconds, SetAlpha, this);
    }

    private void SetAlpha(float alpha)
    {
        ArrowHelper.Color = CircleHelper.Color = Color.White.WithAlpha(alpha);
        TextMesh.Color = TextMesh.Color.WithAlpha(alpha);
        ArrowHelper.IsEnabled = CircleHelper.IsEnabled = TextMesh.IsEnabled = alpha > 0;
    }
}
