namespace Marchwyn.UI;

/// <summary>Fades the line about the mission while it would cover a badge or the player's own soldiers.</summary>
public sealed class MissionTextFader : Component
{
    private const float FadeSeconds = 0.2f;

    private CanvasGroup group;
    private Canvas canvas;
    private SwarmController? swarm;

    protected override void Created()
    {
        group = Object.GetRequired<CanvasGroup>();
        canvas = GetInParents<Canvas>()!; // a widget has one
        swarm = GetInParents<SwarmController>();
    }

    protected override void FixedStep()
    {
        float change = Time.Step / FadeSeconds;
        group.Alpha = Math.Clamp(group.Alpha + (IsCovering() ? -change : change), 0, 1);
    }

    private bool IsCovering()
    {
        for (int i = 0; i < Object.ChildCount; i++)
        {
            var line = Object.Child(i);
            if (
                line is { IsActive: true, Rect: { } rect }
                && rect.Min != rect.Max
                && MissionTextSpace.IsTaken(ToPlane(line, rect.Min), ToPlane(line, rect.Max), swarm)
            )
                return true;
        }
        return false;
    }

    private Vector2 ToPlane(SceneObject line, Vector2 corner)
    {
        var point = line.ToWorld(new Vector3(corner, 0));
        if (canvas.IsInWorld || Camera.Main is not { } camera)
            return MissionTextSpace.ToPlane(point);
        // both the interface and what the battle camera sees fill the screen, around its middle
        float pixels = Canvas.PixelsPerUnit * canvas.PixelScale;
        return MissionTextSpace.ToPlane(camera.Object.Position)
            + new Vector2(point.X, point.Y) * (pixels * 2 * camera.Size / canvas.PixelSize.Y);
    }
}
