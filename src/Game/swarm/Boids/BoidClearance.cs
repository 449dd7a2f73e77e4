namespace Marchwyn.SwarmLogic;

/// <summary>The room that soldiers leave for a large unit of their swarm once it has settled in its slot.</summary>
internal sealed class BoidClearance
{
    private const float SettledDistance = 0.1f;
    private const float Blend = 0.1f;

    private Vector2 unit;
    private Vector2 center;
    private Vector2 size;

    /// <summary>Once a fixed step.</summary>
    /// <param name="offset">The unit's offset in the swarm; null without one.</param>
    /// <param name="shift">From the unit to the middle of the room.</param>
    /// <param name="fullSize">The room's half axes.</param>
    public void Track(Vector2? offset, Vector2 shift, Vector2 fullSize)
    {
        bool isSettled = offset is { } now && Vector2.Distance(now, unit) < SettledDistance;
        unit = offset ?? unit;
        center = unit + shift;
        size = Vector2.Lerp(size, isSettled ? fullSize : Vector2.Zero, Blend);
    }

    /// <summary>Moves an offset out of the room, and those around it closer together.</summary>
    public Vector2 Avoid(Vector2 offset)
    {
        var fromCenter = offset - center;
        float distance = (fromCenter / Vector2.Max(size, new Vector2(0.001f))).Length();
        return distance is 0 or >= 2 ? offset : center + fromCenter * (1 / distance + 0.5f);
    }
}
