/*
 * Switches each marker together with its animation through one helper, which skips parts that are
 * null. The ongoing marker displaces the new one.
 */
namespace Marchwyn.UI;

/// <summary>The "new" and "in progress" markers of an upgrade button.</summary>
public class GuiUpgradeIndicator : Component
{
    public SceneObject? UpgradeNewImage { get; set; }
    public SceneObject? UpgradeOngoingImage { get; set; }
    public WidgetOscillator? TweenAnimationNew { get; set; }
    public WidgetOscillator? TweenAnimationUpgrade { get; set; }

    public void EnableNewUpgradeIndicator() => Show(UpgradeNewImage, TweenAnimationNew, true);

    public void DisableNewUpgradeInidcator() => Show(UpgradeNewImage, TweenAnimationNew, false);

    /// <summary>
    /// Hides the "new" marker as well. Ending the upgrade does not bring it back; that takes
    /// another call to EnableNewUpgradeIndicator.
    /// </summary>
    public void EnableOnUpgradeIndicator()
    {
        Show(UpgradeOngoingImage, TweenAnimationUpgrade, true);
        DisableNewUpgradeInidcator();
    }

    public void DisableOnUpgradeIndicator() => Show(UpgradeOngoingImage, TweenAnimationUpgrade, false);

    private static void Show(SceneObject? marker, WidgetOscillator? animation, bool isShown)
    {
        marker?.SetActive(isShown);
        animation?.IsEnabled = isShown;
    }
}
