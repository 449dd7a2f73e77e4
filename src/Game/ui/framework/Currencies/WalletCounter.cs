namespace Marchwyn.UI;

/// <summary>
/// The base of the wallet counters. Outside the tutorials, a tap opens the shop or exchange for the currency.
/// </summary>
public abstract class WalletCounter : UICurrency
{
    public sealed override void ActionOnClick()
    {
        if (TutorialController.Instance.IsInTutorial || TutorialController.Instance.IsPlayingHeroTutorial)
            return;
        CallOnClickEvent();
        OpenPurchaseScreen();
    }

    protected abstract void OpenPurchaseScreen();
}
