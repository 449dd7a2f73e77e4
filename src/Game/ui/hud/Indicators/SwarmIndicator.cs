namespace Marchwyn.UI;

using static Marchwyn.UI.SwarmIndicatorController;

/// <summary>A bubble at the screen's border with an arrow towards its target.</summary>
public class SwarmIndicator : Component
{
    private const float FootprintShare = 0.8f;

    /// <summary>Holds the arrow and is rotated about the bubble's centre.</summary>
    public SceneObject DirectionIndicatorCenter { get; set; }
    public Image Background { get; set; }

    /// <summary>Has the booleans "IsStronger" and "IsWeaker".</summary>
    public Animator? Animator { get; set; }
    public SwarmStrength? SwarmStrength { get; set; }

    /// <summary>The distance that its centre keeps from the HUD's widgets.</summary>
    public float Radius { get; set; } = 50;

    /// <summary>Half the width of the square that it keeps free of other indicators.</summary>
    public float Footprint => Radius * FootprintShare * Object.LocalScale.X;

    /// <summary>The position that it glides to.</summary>
    public Vector2 TargetPos { get; private set; }

    /// <summary>Instantiates an indicator below a parent, at the parent's scale.</summary>
    public static T Create<T>(Template template, SceneObject parent)
        where T : SwarmIndicator
    {
        var indicator = template.Create<T>();
        indicator.Object.SetParent(parent, keepWorldPose: false);
        return indicator;
    }

    public virtual void Hide() { }

    public void SetScreenPosition(Vector2 screenPosition, bool instant)
    {
        TargetPos = screenPosition;
        if (instant || !IsGliding)
            LerpPosition(instant: true);
    }

    public void LerpPosition(bool instant)
    {
        float share = instant || !IsGliding ? 1 : Math.Min(1, Instance.LerpSpeed * Time.Delta);
        Object.LocalPosition = Vector3.Lerp(Object.LocalPosition, new Vector3(TargetPos, 0), share);
    }

    public void UpdateIndicatorStrength(int newBoidCount, bool isBigger)
    {
        SwarmStrength?.SetSwarmStrength(newBoidCount, newBoidCount, SwarmStrength.SwarmStrengthChangeType.None);
        if (Animator is not { IsInitialised: true })
            return;
        Animator.SetBool("IsStronger", isBigger);
        Animator.SetBool("IsWeaker", !isBigger);
    }

    public void UpdateIndicatorDirection(TargetDirection targetDirection, IndicatorType indicatorType)
    {
        DirectionIndicatorCenter.SetActive(targetDirection != TargetDirection.None);
        if (targetDirection != TargetDirection.None)
            SetIndicatorDirection(-(int)targetDirection);
    }

    public void SetIndicatorDirection(float angle) => DirectionIndicatorCenter.LocalAngles = new Vector3(0, 0, angle);

    protected override void Frame() => LerpPosition(instant: false);

    private static bool IsGliding => Instance.Exists() && Instance.LerpIndicatorPosition;
}
