/*
 * Registers itself as the shared instance when the component is created.
 */
namespace Marchwyn.Profile;

public sealed class OfferController : Component
{
    public static OfferController Instance { get; private set; }

    public void CheckFinishedOffers() { }

    protected override void Created() => Instance = this;
}
