namespace Marchwyn.ActiveSkills;

/// <summary>The arrows that arc from the shooter to a zone. They stay in the ground for a moment after it has gone.</summary>
public sealed class ArrowVolley : Component
{
    private const float StuckSeconds = 0.9f;
    private const float MinFlightSeconds = 0.3f;

    /// <summary>Keeps the outermost arrows inside the zone's rim.</summary>
    private const float SpreadFactor = 0.9f;

    public ParticleSystem Arrows { get; set; }

    /// <summary>The arrow for each number of stars.</summary>
    public List<Sprite> Sprites { get; set; } = [];

    /// <summary>The width of the arrow for each number of stars.</summary>
    public List<float> Sizes { get; set; } = [];

    /// <summary>The last arrow lands after the given time.</summary>
    public void Launch(Vector3 from, Vector3 to, float radius, float seconds, int stars)
    {
        float flightSeconds = seconds - Arrows.Seconds;
        if (flightSeconds < MinFlightSeconds || stars < 1 || stars > Sprites.Count)
            return;
        Object.SetParent(null);
        Object.LocalScale = Vector3.One;
        Object.Position = from;
        Arrows.Sprites = [Sprites[stars - 1]];
        Arrows.Size = new FloatRange(Sizes[stars - 1], Sizes[stars - 1]);
        Arrows.Radius = new FloatRange(0, radius * SpreadFactor);
        Arrows.Drift = ((to - from) / flightSeconds) with { Y = Arrows.Gravity * flightSeconds / 2 };
        Arrows.Life = new FloatRange(flightSeconds + StuckSeconds, flightSeconds + StuckSeconds);
        Object.SetActive(true);
    }
}
