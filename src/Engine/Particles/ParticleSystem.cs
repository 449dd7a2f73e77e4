namespace Marchwyn.Engine.Particles;

using System.Numerics;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Many small pictures that are born, fly and fade. It starts whenever its object is activated, unless told
/// otherwise, and counts itself done when nothing lives any more, here and below. Angles are degrees, clockwise;
/// 0 points up. Lengths are world units and grow with the object's scale.
/// </summary>
public sealed partial class ParticleSystem : Renderer, IAnimated
{
    /// <summary>The picture, or several of which each particle takes one.</summary>
    public List<Sprite> Sprites { get; set; } = [];

    /// <summary>Every particle shows all pictures, one after the other, over its life.</summary>
    public bool IsFilm { get; set; }

    /// <summary>Particles born at once at the start, and at the start of each round of one that loops.</summary>
    public int Burst { get; set; }

    /// <summary>Particles a second while it emits.</summary>
    public float Rate { get; set; }

    /// <summary>How long it emits, in seconds; 0 = only the burst.</summary>
    public float Seconds { get; set; }

    public bool IsLooping { get; set; }

    /// <summary>Seconds before the first particle.</summary>
    public float Delay { get; set; }

    public FloatRange Life { get; set; } = new(1, 1);

    /// <summary>The picture's width.</summary>
    public FloatRange Size { get; set; } = new(1, 1);

    /// <summary>How far from the middle they are born: "5" on a circle, "0..5" anywhere in it.</summary>
    public FloatRange Radius { get; set; }

    /// <summary>Away from the middle; negative speeds lead back to it.</summary>
    public FloatRange Speed { get; set; }

    /// <summary>In which direction from the middle they are born and fly, and by how much they may miss it; 180 = all around.</summary>
    public float Direction { get; set; }
    public float Spread { get; set; } = 180;

    /// <summary>Divides the spread evenly among the particles of a burst.</summary>
    public bool IsEven { get; set; }

    /// <summary>Upwards, whatever the direction.</summary>
    public FloatRange Lift { get; set; }

    /// <summary>A speed that all have besides: to the right, upwards, and on the ground up the map.</summary>
    public Vector3 Drift { get; set; }

    /// <summary>The share of the object's own speed that they take along.</summary>
    public float Carry { get; set; }

    /// <summary>Downwards, in units a second each second; negative lets them rise.</summary>
    public float Gravity { get; set; }

    /// <summary>How quickly they lose speed: a third is left after 1 / drag seconds.</summary>
    public float Drag { get; set; }

    /// <summary>By how many degrees a second they circle the middle.</summary>
    public float Swirl { get; set; }

    /// <summary>The share of speed that is left when they hit the ground; 0 lets them stick. Without it they fall through.</summary>
    public float? Bounce { get; set; }

    /// <summary>They fly over the ground, not on the plane that faces the camera.</summary>
    public bool IsOnGround { get; set; }

    /// <summary>Pictures lie on the ground, on which they fly too.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Turns pictures that are drawn pointing up into their flight.</summary>
    public bool PointsAhead { get; set; }

    /// <summary>The picture's turn at birth, and the degrees a second afterwards.</summary>
    public FloatRange Angle { get; set; }
    public FloatRange Spin { get; set; }

    /// <summary>Size over life: times 0 to 1.</summary>
    public Curve Growth { get; set; } = Curve.Linear((0, 1));

    /// <summary>Height over life, as a share of what the picture has.</summary>
    public Curve Stretch { get; set; } = Curve.Linear((0, 1));

    /// <summary>Opacity over life.</summary>
    public Curve Fade { get; set; } = Curve.Linear((0, 1), (1, 0));

    /// <summary>Colours over life, evenly spread.</summary>
    public List<Color> Colors { get; set; } = [Color.White];

    /// <summary>A colour for the whole effect, systems below included, so that one file serves many.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>How much of the tint counts: less than 1 keeps a hot middle bright.</summary>
    public float TintShare { get; set; } = 1;

    /// <summary>0 covers what lies behind, 1 only adds light to it.</summary>
    public float Glow { get; set; }

    /// <summary>Particles stay where they are born when the object moves on.</summary>
    public bool IsLeftBehind { get; set; } = true;

    /// <summary>A larger object has a larger circle with more particles in it, not larger ones. Numbers hold for a scale of 1.</summary>
    public bool GrowsInNumber { get; set; }

    public bool IsSilentAtStart { get; set; }
}
