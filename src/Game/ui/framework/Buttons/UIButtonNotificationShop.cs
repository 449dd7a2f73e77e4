/*
 * Lights the dot while a special offer exists, except in the shop.
 */
namespace Marchwyn.UI;

public sealed class UIButtonNotificationShop : UIButtonNotification
{
    protected override GameScreen NotificationGameScreen => GameScreen.Shop;
    protected override bool HasNews => SpecialOfferController.HasSpecialOffer();
}
