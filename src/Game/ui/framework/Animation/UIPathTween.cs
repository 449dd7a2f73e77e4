/*
 * Sends a sprite along three points to the counter that Init finds for its type; on arrival it
 * raises the static event with that type and destroys its object.
 */
namespace Marchwyn.UI;

/// <summary>A sprite that flies in an arc to the tagged counter of its reward type.</summary>
public sealed class UIPathTween : Component
{
    [PublicAPI]
    public static event Action<RewardType>? OnPathTweenCompleted;

    private Tween? pathTweener;
    private RewardType pathTweenType;

    /// <summary>Without a counter for the type, the sprite stays where it is.</summary>
    public void Init(RewardType type, float pathTweenDuration, Sprite? sprite)
    {
        pathTweenType = type;
        Object.GetRequired<Image>().Sprite = sprite;
        // Without a flight, the event isn't raised and the object isn't destroyed here either.
        if (FindCounter(type) is not { } counter)
            return;
        var (start, end) = (Object.Position, counter.Position);
        float width = end.X - start.X;
        // Taken as positive, so the first two points don't lie below the start even if the counter
        // does.
        float rise = MathF.Abs(end.Y - start.Y);
        KillPathTween();
        // From (0, 0) to a counter at (120, 60) the points are (60, 15), (100, 40) and (120, 60).
        pathTweener = Object
            .FollowPath(
                [
                    new Vector3(start.X + width * 0.5f, start.Y + rise * 0.25f, 0),
                    new Vector3(start.X + width / 1.2f, start.Y + rise / 1.5f, 0),
                    end with
                    {
                        Z = 0,
                    },
                ],
                pathTweenDuration
            )
            .OnEnd(CompletePathTween);
    }

    public void KillPathTween() => pathTweener?.Stop();

    public void CompletePathTween()
    {
        // Raised before Destroy, so listeners run while the object still exists.
        OnPathTweenCompleted?.Invoke(pathTweenType);
        KillPathTween();
        Object.Destroy();
    }

    private static SceneObject? FindCounter(RewardType type) =>
        type switch
        {
            RewardType.Gold => Scenes.FindByTag("UiGold"),
            RewardType.Rubies => Scenes.FindByTag("UiRuby"),
            RewardType.Skill => Scenes.FindByTag("UiPotion"),
            _ => null,
        };
}
