namespace Marchwyn.Tutorial;

/// <summary>Animates a speaker's layers: he sways and blinks, and moves his mouth and arm while he talks.</summary>
public sealed class SpeakerFigure : Component
{
    private const float BlinkPeriodSeconds = 3.3f;
    private const float BlinkSeconds = 0.16f;
    private const float SyllablesPerSecond = 5.5f;
    private const float BlendSeconds = 0.15f;

    /// <summary>From 0, silent, to 1, so that talking starts and ends smoothly.</summary>
    private float talk;

    /// <summary>The characters that this figure stands for.</summary>
    public List<Enums.ZurazDialogCharacter> Characters { get; set; } = [];
    public SceneObject Arm { get; set; }
    public SceneObject Head { get; set; }
    public SceneObject Eyes { get; set; }
    public SceneObject Mouth { get; set; }
    public bool IsTalking { get; set; }

    protected override void Frame()
    {
        talk = Math.Clamp(talk + (IsTalking ? Time.Delta : -Time.Delta) / BlendSeconds, 0, 1);
        Head.LocalAngles = new Vector3(0, 0, 1.2f * Wave(0.3f) + 1.6f * talk * Wave(1.7f));
        Arm.LocalAngles = new Vector3(0, 0, 2 * Wave(0.4f) + 6 * talk * Wave(2.1f));
        Mouth.LocalScale = new Vector3(1, 1 - talk * (0.35f + 0.35f * Wave(SyllablesPerSecond)), 1);
        float blink = MathF.Min(Time.Cyclic % BlinkPeriodSeconds / BlinkSeconds, 1);
        Eyes.LocalScale = new Vector3(1, 1 - 0.9f * MathF.Sin(blink * MathF.PI), 1);
    }

    private static float Wave(float perSecond) => MathF.Sin(Time.Cyclic * perSecond * MathF.Tau);
}
