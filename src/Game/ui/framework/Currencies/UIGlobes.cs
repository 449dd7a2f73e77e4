namespace Marchwyn.UI;

public sealed class UIGlobes : UICurrency
{
    public override void ActionOnClick()
    {
        if (TutorialController.Instance.IsInTutorial || TutorialController.Instance.IsPlayingHeroTutorial)
            return;
        CallOnClickEvent();
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ExchangeToMana, new Reward(RewardType.Globes, 0, ""));
    }

    protected override void Enabled()
    {
        CurrencyType = RewardType.Globes;
        CurrencyGlobe.OnPlayerGlobesChanged += SetCurrency;
        CurrencyGlobe.OnPlayerNotEnoughGlobes += HandleOnNotEnoughCurrency;
        InitCurrency(CurrencyGlobe.Globes);
    }

    protected override void Disabled()
    {
        base.Disabled();
        CurrencyGlobe.OnPlayerGlobesChanged -= SetCurrency;
        CurrencyGlobe.OnPlayerNotEnoughGlobes -= HandleOnNotEnoughCurrency;
    }
}
