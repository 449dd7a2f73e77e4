namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>
/// Many small pictures that are born, fly and fade. It starts whenever its object is activated, unless told
/// otherwise, and counts itself done when nothing lives any more, here and below.
/// </summary>
public sealed partial class ParticleSystem : Renderer, IAnimated
{
    /// <summary>Only for looks, so it must not use up the game's own random numbers.</summary>
    private static readonly RandomNumbers Chance = new(11);

    private Particle[] particles = [];
    private int alive;
    private float elapsed;
    private float owed;
    private bool hasToldDone;

    /// <summary>The picture, or several of which each particle takes one.</summary>
    public List<Sprite> Sprites { get; set; } = [];

    /// <summary>Particles born at once at the start.</summary>
    public int Burst { get; set; }

    /// <summary>Particles a second while it emits.</summary>
    public float Rate { get; set; }

    /// <summary>How long it emits, in seconds; 0 = only the burst.</summary>
    public float Seconds { get; set; }

    public bool IsLooping { get; set; }

    /// <summary>Seconds before the first particle.</summary>
    public float Delay { get; set; }

    public FloatRange Life { get; set; } = new(1, 1);
    public FloatRange Speed { get; set; }

    /// <summary>Width in world units before the object's scale.</summary>
    public FloatRange Size { get; set; } = new(1, 1);

    /// <summary>Degrees at birth, and degrees a second afterwards.</summary>
    public FloatRange Angle { get; set; }
    public FloatRange Spin { get; set; }

    /// <summary>Particles are born in a circle of this radius and fly outwards.</summary>
    public float Radius { get; set; }

    /// <summary>The direction in which they fly, and by how many degrees they may miss it; 180 = all around.</summary>
    public Vector3 Direction { get; set; } = Vector3.UnitY;
    public float Spread { get; set; } = 180;

    /// <summary>Keeps the flight on the ground plane instead of the camera's.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Downwards, in units a second each second; negative lets them rise.</summary>
    public float Gravity { get; set; }

    /// <summary>The share of speed that is lost each second.</summary>
    public float Drag { get; set; }

    /// <summary>Size over life: times 0 to 1.</summary>
    public Curve Growth { get; set; } = Curve.Linear((0, 1));

    /// <summary>Opacity over life.</summary>
    public Curve Fade { get; set; } = Curve.Linear((0, 1), (1, 0));

    /// <summary>Colours over life, evenly spread.</summary>
    public List<Color> Colors { get; set; } = [Color.White];

    /// <summary>A colour for the whole effect, so that one file serves many armies.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>0 covers what lies behind, 1 only adds light to it.</summary>
    public float Glow { get; set; }

    /// <summary>Particles stay where they are born when the object moves on.</summary>
    public bool IsLeftBehind { get; set; } = true;

    public bool IsSilentAtStart { get; set; }

    /// <summary>False lets the living ones fade and bears no new ones.</summary>
    public bool IsEmitting { get; set; } = true;

    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; set; }

    /// <summary>Told once when the last particle has gone, children included.</summary>
    public event Action? Done;

    /// <summary>Whether anything is left to see or to come, children included.</summary>
    public bool IsAlive
    {
        get
        {
            if (IsBusy)
                return true;
            foreach (var child in Object.Children)
                if (child.GetInChildren<ParticleSystem>() is { IsAlive: true })
                    return true;
            return false;
        }
    }

    private bool IsBusy => alive > 0 || (IsPlaying && IsEmitting && (IsLooping || elapsed <= Delay + Seconds));

    protected internal override float Reach
    {
        get
        {
            float flight = Speed.Max * Life.Max + Math.Abs(Gravity) * Life.Max * Life.Max / 2;
            return (Radius + Size.Max + flight) * Math.Max(Object.Scale.X, Object.Scale.Y);
        }
    }

    /// <summary>Starts anew, with all systems below.</summary>
    public void Play()
    {
        PlayAlone();
        foreach (var child in Object.Children)
            child.GetInChildren<ParticleSystem>()?.Play();
    }

    /// <summary>Ends at once; what lives vanishes.</summary>
    public void Stop(bool childrenToo = true)
    {
        IsPlaying = false;
        alive = 0;
        if (!childrenToo)
            return;
        foreach (var child in Object.Children)
            child.GetInChildren<ParticleSystem>()?.Stop();
    }

    protected internal override void Enabled()
    {
        Object.World.Animations.Add(this);
        if (!IsSilentAtStart)
            PlayAlone();
    }

    protected internal override void Disabled()
    {
        Object.World.Animations.Remove(this);
        Stop(childrenToo: false);
    }

    private void PlayAlone()
    {
        IsPlaying = true;
        hasToldDone = false;
        elapsed = 0;
        owed = 0;
        alive = 0;
    }
}
