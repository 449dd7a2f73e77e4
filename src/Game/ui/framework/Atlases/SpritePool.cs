/*
 * Holds three sprites for callers that reach them through the static Instance, which is set when
 * the component is created and so must not be used earlier.
 */
namespace Marchwyn.UI;

/// <summary>The sprites of the conquest gauge during a fast conquest.</summary>
public sealed class SpritePool : Component
{
    /// <summary>
    /// If another pool is created, it replaces the previous one here.
    /// </summary>
    public static SpritePool Instance { get; private set; }

    public Sprite SpeedConqueringBackgroundSprite { get; set; }
    public Sprite SpeedConqueringFillSprite { get; set; }
    public Sprite SpeedConqueringForegroundSprite { get; set; }

    public Sprite GetSpeedConqueringBackgroundSprite() => SpeedConqueringBackgroundSprite;

    public Sprite GetSpeedConqueringFillSprite() => SpeedConqueringFillSprite;

    public Sprite GetSpeedConqueringForegroundSprite() => SpeedConqueringForegroundSprite;

    protected override void Created() => Instance = this;
}
