namespace Marchwyn.ConquerObject;

/// <summary>Moves a conquer object's gauge up or down while a swarm's label would cover it.</summary>
public sealed class LabelAvoider : Component
{
    private const float SmoothSeconds = 0.06f;

    // the name extends to the right of a label's origin, and the crown above it
    private static readonly Vector2 LabelCenter = new(2.2f, 1.2f);

    private ConquerObject conquerObject;
    private float restHeight;
    private Vector3 velocity;

    /// <summary>The minimum distance to a label's centre, in the camera's view.</summary>
    public Vector2 Clearance { get; set; } = new(11, 6.2f);

    protected override void Created()
    {
        conquerObject = Object.GetInParents<ConquerObject>()!; // the templates put it below one
        restHeight = Object.Position.Y;
    }

    protected override void Frame()
    {
        if (!conquerObject.IsVisible)
            return;
        var position = Object.Position;
        var target = position with
        {
            Y = restHeight + GetRequiredRise(position with { Y = restHeight }) / CameraController.Foreshortening,
        };
        Object.Position = Motion.Damp(position, target, ref velocity, SmoothSeconds, Time.Delta);
    }

    /// <summary>The shorter of the two ways out, negative for down.</summary>
    private float GetRequiredRise(Vector3 position)
    {
        float up = FindExit(position, 1),
            down = FindExit(position, -1);
        return up <= -down ? up : down;
    }

    private float FindExit(Vector3 position, int direction)
    {
        float rise = 0;
        // the way out of one label may end under another
        while (FindLabel(position, rise) is { } height)
            rise = height + direction * (Clearance.Y + 0.01f);
        return rise;
    }

    /// <summary>The height above the position of a label that covers the raised gauge.</summary>
    private float? FindLabel(Vector3 position, float rise)
    {
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (!army.Exists())
                continue;
            foreach (var swarm in army.GetSwarms())
            {
                if (!swarm.IsVisible)
                    continue;
                var offset = swarm.SwarmUI.Position - position;
                var label =
                    new Vector2(offset.X, (offset.Y + offset.Z) * CameraController.Foreshortening) + LabelCenter;
                if (MathF.Abs(label.X) < Clearance.X && MathF.Abs(label.Y - rise) < Clearance.Y)
                    return label.Y;
            }
        }
        return null;
    }
}
