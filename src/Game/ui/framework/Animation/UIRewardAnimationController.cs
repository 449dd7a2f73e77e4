namespace Marchwyn.UI;

using TargetType = UiTweenTarget.TweenTargetType;

/// <summary>Flies the reward of a closed reward popup to its counter, and grants it there.</summary>
public sealed class UIRewardAnimationController : Component
{
    /// <summary>The template of the flying icon, with a <see cref="RewardIcon"/>.</summary>
    public Template RewardAnimationPrefab { get; set; }

    public static TargetType GetTweenTarget(ChestItem chestItem) =>
        chestItem.ItemType switch
        {
            RewardType.Rubies => TargetType.Rubies,
            RewardType.Skill => TargetType.Skill,
            RewardType.Globes => TargetType.Mana,
            _ => TargetType.Gold,
        };

    public void HandleOnRewardResult(Vector3 animationStartPosition, ChestItem chestItem) =>
        StartRoutine(PlayRewardAnimation(animationStartPosition, chestItem));

    protected override void Enabled() => UIVideoRewardResult.OnRewardResult += HandleOnRewardResult;

    protected override void Disabled() => UIVideoRewardResult.OnRewardResult -= HandleOnRewardResult;

    private IEnumerator<Wait> PlayRewardAnimation(Vector3 startPosition, ChestItem chestItem)
    {
        // saved before the flight, so that it survives a quit
        chestItem.Reserve();
        RewardAnimationPrefab
            .Create(startPosition, Quaternion.Identity, Object)
            .GetRequired<RewardIcon>()
            .Fly(
                chestItem.ItemType,
                UiTweenTargetController.GetTweenTargetPosition(GetTweenTarget(chestItem)),
                withDepthOffset: true
            );
        yield return Wait.Seconds(RewardIcon.GrantAfterSeconds);
        chestItem.GiveContentToPlayer();
    }
}
