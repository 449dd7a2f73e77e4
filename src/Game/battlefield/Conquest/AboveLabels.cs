namespace Marchwyn.ConquerObject;

/// <summary>Rises as long as a swarm's label would cover it: whoever conquers something wants to read both.</summary>
public sealed class AboveLabels : Component
{
    private const float SecondsToRise = 0.25f;

    /// <summary>How far a height above the ground and a way up the map are seen by the camera.</summary>
    private static readonly float Slope = MathF.Sqrt(0.5f);

    private ConquerObject conquered;
    private float heightAtRest;
    private Vector3 velocity;

    /// <summary>How near a label's middle may come, as the camera sees both.</summary>
    public Vector2 Clearance { get; set; } = new(8, 5);

    protected override void Created()
    {
        conquered = Object.GetInParents<ConquerObject>()!; // it shows what becomes of one
        heightAtRest = Object.Position.Y;
    }

    protected override void Frame()
    {
        if (!conquered.IsVisible)
            return;
        var place = Object.Position;
        var aim = place with { Y = heightAtRest + RiseOver(place with { Y = heightAtRest }) / Slope };
        Object.Position = Motion.Damp(place, aim, ref velocity, SecondsToRise, Time.Delta);
    }

    private float RiseOver(Vector3 place)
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
                var way = swarm.SwarmUI.Position - place;
                float above = (way.Y + way.Z) * Slope;
                if (MathF.Abs(way.X) < Clearance.X && MathF.Abs(above) < Clearance.Y)
                    rise = Math.Max(rise, above + Clearance.Y);
            }
        }
        return rise;
    }
}
