namespace Marchwyn.UI;

public sealed class UIGold : UICurrency
{
    public override void ActionOnClick()
    {
        if (TutorialController.Instance.IsInTutorial || TutorialController.Instance.IsPlayingHeroTutorial)
            return;
        CallOnClickEvent();
        MainUIController.Instance.OpenScreen(GameScreen.Shop, Enums.IabShopType.CurrencyGold, Enums.IABCategory.Goldpack);
    }

    protected override void Enabled()
    {
        CurrencyType = RewardType.Gold;
        CurrencyGold.OnPlayerGoldChanged += SetCurrency;
        CurrencyGold.OnPlayerNotEnoughGold += HandleOnNotEnoughCurrency;
        InitCurrency(CurrencyGold.Gold);
    }

    protected override void Disabled()
    {
        base.Disabled();
        CurrencyGold.OnPlayerGoldChanged -= SetCurrency;
        CurrencyGold.OnPlayerNotEnoughGold -= HandleOnNotEnoughCurrency;
    }
}
