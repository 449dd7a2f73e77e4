namespace Marchwyn.UI;

/// <summary>
/// Moves the line about the mission up while it would cover a badge or the player's own soldiers, and fades it where
/// there is no room nearby, or where another such line says the same.
/// </summary>
public sealed class MissionTextAvoider : Component
{
    private const float MoveSeconds = 0.12f;
    private const float FadeSeconds = 0.2f;

    /// <summary>Two lines with less between them, in world units, read like one that is doubled.</summary>
    private static readonly Vector2 Clearance = new(5, 5);

    private CanvasGroup group;
    private Canvas canvas;
    private SwarmController? swarm;
    private Vector2 place;
    private Vector3 velocity;

    // the line's corners on the plane that the battle camera looks at
    private Vector2 min;
    private Vector2 max;

    /// <summary>How far up it moves before it fades instead, in world units.</summary>
    public float Reach { get; set; } = 7;

    protected override void Created()
    {
        group = Object.GetRequired<CanvasGroup>();
        canvas = GetInParents<Canvas>()!; // a widget has one
        swarm = GetInParents<SwarmController>();
        place = Object.Rect.At;
    }

    protected override void Frame()
    {
        if (Camera.Main is not { } camera || FindLine() is not { } line)
            return;
        // world units a pixel: both the interface and what the battle camera sees fill the screen
        float scale = canvas.IsInWorld ? Object.Scale.Y : canvas.PixelScale * 2 * camera.Size / canvas.PixelSize.Y;
        var moved = new Vector2(0, (Object.Rect.At.Y - place.Y) * scale);
        min = ToPlane(line, line.Rect.Min, camera, scale);
        max = ToPlane(line, line.Rect.Max, camera, scale);
        float? shift = IsRepetition() ? null : MissionTextSpace.FindShift(min - moved, max - moved, Reach, swarm);

        float fade = Time.Delta / FadeSeconds;
        group.Alpha = Math.Clamp(group.Alpha + (shift is null ? -fade : fade), 0, 1);
        var target = new Vector3(place + new Vector2(0, (shift ?? 0) / scale), 0);
        if (target.Y != Object.Rect.At.Y)
            Object.Rect.At = Motion
                .Damp(new Vector3(Object.Rect.At, 0), target, ref velocity, MoveSeconds, Time.Delta)
                .AsVector2();
    }

    /// <summary>The army's own line is the one that stays; of several swarms', the first.</summary>
    private bool IsRepetition()
    {
        if (SwarmGroupController.Instance.OrNull() is not { } army)
            return false;
        foreach (var other in army.GetSwarms())
        {
            if (other == swarm)
                return false;
            if (other.UiLiveMissionPlayer.Object.GetRequired<MissionTextAvoider>().IsReadNear(min, max))
                return true;
        }
        return false;
    }

    private bool IsReadNear(Vector2 otherMin, Vector2 otherMax)
    {
        var (low, high) = (min - Clearance, max + Clearance);
        return Object.IsActive
            && group.Alpha > 0
            && FindLine() is not null
            && otherMin.X < high.X
            && otherMax.X > low.X
            && otherMin.Y < high.Y
            && otherMax.Y > low.Y;
    }

    /// <summary>The one of its lines that is shown.</summary>
    private SceneObject? FindLine()
    {
        for (int i = 0; i < Object.ChildCount; i++)
        {
            if (Object.Child(i) is { IsActive: true, Rect: { } rect } line && rect.Min != rect.Max)
                return line;
        }
        return null;
    }

    private Vector2 ToPlane(SceneObject line, Vector2 corner, Camera camera, float scale)
    {
        var point = line.ToWorld(new Vector3(corner, 0));
        return canvas.IsInWorld
            ? MissionTextSpace.ToPlane(point)
            : MissionTextSpace.ToPlane(camera.Object.Position)
                + new Vector2(point.X, point.Y) * (Canvas.PixelsPerUnit * scale);
    }
}
