namespace Marchwyn.ConquerObject;

/// <summary>Lifts a conquer object's gauge while a swarm's label would cover it, so that both stay readable.</summary>
public sealed class LabelAvoider : Component
{
    private const float SmoothSeconds = 0.25f;

    private ConquerObject conquerObject;
    private float restHeight;
    private Vector3 velocity;

    /// <summary>The minimum distance to a label's centre, in the camera's view.</summary>
    public Vector2 Clearance { get; set; } = new(8, 5);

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

    private float GetRequiredRise(Vector3 position)
    {
        float rise = 0;
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (!army.Exists())
                continue;
            foreach (var swarm in army.GetSwarms())
            {
                if (!swarm.IsVisible)
                    continue;
                var offset = swarm.SwarmUI.Position - position;
                float above = (offset.Y + offset.Z) * CameraController.Foreshortening;
                if (MathF.Abs(offset.X) < Clearance.X && MathF.Abs(above) < Clearance.Y)
                    rise = Math.Max(rise, above + Clearance.Y);
            }
        }
        return rise;
    }
}
