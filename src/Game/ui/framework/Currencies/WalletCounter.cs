namespace Marchwyn.UI;

/// <summary>Counts what lies in one of the player's wallets. A tap leads to more of it, but for the tutorials, which know their own way.</summary>
public abstract class WalletCounter : UICurrency
{
    public sealed override void ActionOnClick()
    {
        if (TutorialController.Instance.IsInTutorial || TutorialController.Instance.IsPlayingHeroTutorial)
            return;
        CallOnClickEvent();
        OfferMore();
    }

    protected abstract void OfferMore();
}
