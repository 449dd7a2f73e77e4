namespace Marchwyn.UI;

/// <summary>The picture of a flying reward, which bursts as it lands.</summary>
public sealed class RewardIcon : Component
{
    /// <summary>From the start of a flight until its counter rises.</summary>
    public const float GrantAfterSeconds = 1.7f;

    private const float FlightSeconds = 1;
    private const float VanishSeconds = 0.2f;

    public UIRewardAnimation Flight { get; set; }
    public Image Icon { get; set; }
    public SceneObject LandingFx { get; set; }

    public void Fly(RewardType rewardType, Vector3 target, bool withDepthOffset)
    {
        Icon.Sprite = PriceLabel.FindIcon(rewardType);
        Flight.InitAnimation(target, FlightSeconds, withDepthOffset, 1, isGamePointsAnimation: false);
    }

    protected override void Enabled() => Flight.OnArrived += HandleOnArrived;

    protected override void Disabled()
    {
        Flight.OnArrived -= HandleOnArrived;
        // a flight that was cut off must not show again with its screen
        Object.Destroy();
    }

    private void HandleOnArrived() =>
        Icon.Object.ScaleTo(0, VanishSeconds).Ease(Ease.InBack).OnEnd(() => LandingFx.SetActive(true));
}
