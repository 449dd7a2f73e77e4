namespace Marchwyn.UI;

/// <summary>A badge with the reward for logging in; it goes once the player has.</summary>
public sealed class UINotConnectedToSocial : Component
{
    public Text RewardValueText { get; set; }

    protected override void Enabled()
    {
        SocialLoginController.OnFriendsLoaded += HandleOnFriendsLoaded;
        var reward = PreOfferwallController.Instance.GetRewardByType(PreOfferwallType.SocialConnect);
        RewardValueText.Value = $"+{reward.RewardValue}";
        Object.SetActive(UISocialLoginButton.IsLoginOffered);
    }

    protected override void Disabled() => SocialLoginController.OnFriendsLoaded -= HandleOnFriendsLoaded;

    private void HandleOnFriendsLoaded() => Object.Destroy();
}
