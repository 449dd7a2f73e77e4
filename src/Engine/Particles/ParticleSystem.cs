namespace Marchwyn.Engine.Particles;

using System.Numerics;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Spawns, moves and draws particles. By default it plays whenever its object is activated, and it is done when no
/// particles remain in it or its descendants. Angles are in degrees, clockwise from up. Lengths are in world units and
/// scale with the object.
/// </summary>
public sealed partial class ParticleSystem : Renderer, IAnimated
{
    /// <summary>The sprites; each particle picks one at random.</summary>
    public List<Sprite> Sprites { get; set; } = [];

    /// <summary>Each particle plays all sprites as a flip-book over its lifetime.</summary>
    public bool IsFlipBook { get; set; }

    /// <summary>Particles spawned at once at the start, and at the start of each loop.</summary>
    public int Burst { get; set; }

    /// <summary>Particles per second while emitting.</summary>
    public float Rate { get; set; }

    /// <summary>How long it emits, in seconds; 0 = only the burst.</summary>
    public float Seconds { get; set; }

    public bool IsLooping { get; set; }

    /// <summary>Seconds before the first particle.</summary>
    public float Delay { get; set; }

    public FloatRange Life { get; set; } = new(1, 1);

    /// <summary>The particle's width.</summary>
    public FloatRange Size { get; set; } = new(1, 1);

    /// <summary>The spawn distance from the centre: "5" on a circle, "0..5" anywhere inside it.</summary>
    public FloatRange Radius { get; set; }

    /// <summary>The speed away from the centre; negative moves towards it.</summary>
    public FloatRange Speed { get; set; }

    /// <summary>
    /// The direction of spawn and travel; <see cref="Spread"/> is the maximum deviation, 180 = all around.
    /// </summary>
    public float Direction { get; set; }
    public float Spread { get; set; } = 180;

    /// <summary>Divides the spread evenly among the particles of a burst.</summary>
    public bool IsEvenlySpread { get; set; }

    /// <summary>Additional upward speed.</summary>
    public FloatRange Lift { get; set; }

    /// <summary>A velocity added to all particles: x right, y up, z towards the top of the map.</summary>
    public Vector3 Drift { get; set; }

    /// <summary>The fraction of the emitter's velocity that particles inherit.</summary>
    public float InheritedVelocity { get; set; }

    /// <summary>Downward acceleration in units per second squared; negative makes particles rise.</summary>
    public float Gravity { get; set; }

    /// <summary>Exponential damping: about a third of the speed remains after 1 / drag seconds.</summary>
    public float Drag { get; set; }

    /// <summary>Rotation around the centre, in degrees per second.</summary>
    public float Swirl { get; set; }

    /// <summary>The fraction of speed kept on hitting the ground; 0 sticks. Null falls through.</summary>
    public float? Bounce { get; set; }

    /// <summary>Particles move over the ground, not on the plane that faces the camera.</summary>
    public bool IsOnGround { get; set; }

    /// <summary>Particles lie flat on the ground and move along it.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Rotates upward-pointing sprites to the direction of travel.</summary>
    public bool AlignsToVelocity { get; set; }

    /// <summary>The initial rotation; <see cref="Spin"/> is in degrees per second.</summary>
    public FloatRange Angle { get; set; }
    public FloatRange Spin { get; set; }

    /// <summary>The size multiplier over the lifetime, 0 to 1.</summary>
    public Curve Growth { get; set; } = Curve.Linear((0, 1));

    /// <summary>The height multiplier over the lifetime.</summary>
    public Curve Stretch { get; set; } = Curve.Linear((0, 1));

    /// <summary>The opacity over the lifetime.</summary>
    public Curve Fade { get; set; } = Curve.Linear((0, 1), (1, 0));

    /// <summary>The colours over the lifetime, evenly spaced.</summary>
    public List<Color> Colors { get; set; } = [Color.White];

    /// <summary>A tint for the whole effect, child systems included, so that one file serves many colours.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>How strongly the tint applies; less than 1 keeps a hot core bright.</summary>
    public float TintStrength { get; set; } = 1;

    /// <summary>0 = alpha blending, 1 = additive.</summary>
    public float Glow { get; set; }

    /// <summary>Particles are simulated in world space: they don't follow the object when it moves.</summary>
    public bool IsInWorldSpace { get; set; } = true;

    /// <summary>
    /// The object's scale multiplies the spawn radius and particle count instead of the particle size.
    /// </summary>
    public bool ScalesCount { get; set; }

    public bool StartsStopped { get; set; }
}
