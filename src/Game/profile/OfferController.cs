namespace Marchwyn.Profile;

public sealed partial class OfferController : Component
{
    public static OfferController Instance { get; private set; }

    public void CheckFinishedOffers() { }

    protected override void Created() => Instance = this;
}
