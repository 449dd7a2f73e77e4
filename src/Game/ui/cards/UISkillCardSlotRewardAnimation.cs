namespace Marchwyn.UI;

/// <summary>A reward's flight out of a slot, which announces the reward's type when it arrives.</summary>
public sealed class UISkillCardSlotRewardAnimation : Component
{
    private static readonly Vector3 StartOffset = new(0, -5, 0);

    [PublicAPI]
    public static event Action<RewardType>? OnSkillCardSlotRewardAnimationFinished;

    private RewardType pathTweenType;

    /// <summary>Moves the object, and destroys it once its trail has faded.</summary>
    public UIRewardAnimation Flight { get; set; }

    /// <summary>The rotation from the flight's direction to the side to which its curve bulges, in degrees.</summary>
    public Vector3 RotationVector { get; set; } = new(0, 0, 90);

    /// <summary>The positions are in the world. A doubled effect curves to the other side.</summary>
    public void InitAnimation(
        RewardType type,
        Vector3 startPosition,
        Vector3 endPosition,
        bool isDoubledEffect,
        float skillCardRewardAnimationDuration
    )
    {
        pathTweenType = type;
        Object.Position = startPosition + StartOffset;
        Flight.RotationVector = RotationVector;
        Flight.InitAnimation(
            endPosition,
            skillCardRewardAnimationDuration,
            withDepthOffset: true,
            rotationVectorFactor: isDoubledEffect ? -1 : 1,
            isGamePointsAnimation: false
        );
    }

    [PublicAPI]
    public void KillPathTween() => Flight.KillPathTween();

    protected override void Enabled() => Flight.OnArrived += HandleOnArrived;

    protected override void Disabled() => Flight.OnArrived -= HandleOnArrived;

    private void HandleOnArrived() => SafeCall.Raise(this, OnSkillCardSlotRewardAnimationFinished, pathTweenType);
}
