namespace Marchwyn.UI;

/// <summary>A copy of a card that flies to its place in the collection, and destroys itself there.</summary>
public sealed class UIFlyingSkillCard : UISkillCard
{
    private const float Bulge = 15;
    private const float PeakScale = 1.5f;

    /// <summary>The positions are in the world. The card swells and shrinks over the whole flight.</summary>
    public void PlayFlyingSkillCardAnimation(
        Vector3 startPosition,
        Vector3 endPosition,
        float flyingSkillCardMoveAnimationDuration,
        float flyingSkillCardScaleAnimationDuration
    )
    {
        Object.Position = startPosition;
        Object.LocalScale = Vector3.One;
        Object.LocalPosition = Object.LocalPosition with { Z = 0 };
        var way = endPosition - startPosition;
        var direction = way == Vector3.Zero ? way : Vector3.Normalize(way);
        var middle = startPosition + way / 2 + new Vector3(-direction.Y, direction.X, direction.Z) * Bulge;
        Object.ScaleTo(PeakScale, flyingSkillCardMoveAnimationDuration / 2).Loop(2, pingPong: true);
        Object
            .FollowPath([middle, endPosition], flyingSkillCardMoveAnimationDuration)
            .OnEnd(OnFlyingSkillCardMoveTweenerComplete);
    }

    /// <summary>Destroying the object ends both of its tweens.</summary>
    public void OnFlyingSkillCardMoveTweenerComplete() => Object.Destroy();
}
