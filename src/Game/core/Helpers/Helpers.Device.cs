/*
 * Answers questions about the device and its screen, builds layer masks, empties scene slots and
 * writes text files to the profile folder. The screen checks derive from ScreenSize, which is read
 * anew on each call, so a changed size shows at once. Both WriteToDisk overloads end in the one
 * that takes lines, which does nothing without a profile folder.
 */
namespace Marchwyn.Core;

/// <summary>The device, its screen and its folder.</summary>
public static partial class Helpers
{
    private const float DotsPerInch = 96;
    private const float TabletInches = 6;

    private static Vector2 ScreenSize => World.Current.Input.ScreenSize;

    public static string GetDeviceType() =>
        OperatingSystem.IsAndroid() ? "android"
        : OperatingSystem.IsIOS() ? "ios"
        : "unknown";

    /// <summary>The version; a desktop build has no separate version code.</summary>
    public static string GetBundleVersionCode() => GetBundleVersion();

    public static float GetScreenAspect() => ScreenSize.X / ScreenSize.Y;

    /// <summary>
    /// The limit lies just above 3:2, so 1.5 is not wide but 16:10 (1.6) is.
    /// AdjustPositionToScreenScale picks its target height by this.
    /// </summary>
    public static bool IsWidescreen() => GetScreenAspect() > 1.51f;

    /// <summary>
    /// The density is the constant DotsPerInch, so the limit is a diagonal of 6 × 96 = 576 pixels.
    /// </summary>
    [PublicAPI]
    public static bool IsTablet() => (ScreenSize / DotsPerInch).Length() >= TabletInches;

    /// <summary>Scales a position to 800 × 480, or to 800 × 600 when the screen is not wide.</summary>
    [PublicAPI]
    public static Vector2 AdjustPositionToScreenScale(Vector2 position) =>
        position / ScreenSize * new Vector2(800, IsWidescreen() ? 480 : 600);

    [PublicAPI]
    public static Layers InvertLayerMask(Layers layers) => new(~layers.Bits);

    /// <summary>
    /// The result holds the bit of the given layer alone. The remainder wraps larger numbers: layer
    /// 33 gives bit 1.
    /// </summary>
    [PublicAPI]
    public static Layers MaskEverythingExceptTheLayer(int layer) => new(1UL << (layer % 32));

    [PublicAPI]
    public static Layers MaskEverythingExceptTheLayer(string layer) => Layers.Of(layer);

    [PublicAPI]
    public static void SetParticleSystem(ParticleSystem particles, bool isEnabled) => particles.IsEmitting = isEnabled;

    public static void ClearSlot(SceneObject slot)
    {
        // The array is a snapshot, so destroying a child cannot disturb the enumeration.
        foreach (var child in slot.Children.ToArray())
            child.Destroy();
    }

    /// <summary>Destroys only the active children.</summary>
    [PublicAPI]
    public static void ClearSlotImmediate(SceneObject slot)
    {
        foreach (var child in slot.Children.Where(static child => child.IsActive).ToArray())
            child.Destroy();
    }

    public static void WriteToDisk(string content, string filename, string fileExtention, bool attachTimestamp) =>
        WriteToDisk([content], filename, fileExtention, attachTimestamp);

    /// <summary>Writes lines to a file in the profile folder, if the profile is saved at all.</summary>
    public static void WriteToDisk(
        IReadOnlyList<string> content,
        string filename,
        string fileExtention,
        bool attachTimestamp
    )
    {
        if (Preferences.Folder is not { } folder)
            return;
        // Whole seconds: two stamped writes of one name within the same second share a path, and
        // the later replaces the earlier.
        string time = attachTimestamp ? "_" + UnixTimestampFromDateTime(DeviceClock.Now) : "";
        // Trimming lets callers pass "txt" or ".txt" alike.
        string path = $"{folder}/{filename}{time}.{fileExtention.TrimStart('.')}";
        try
        {
            File.WriteAllLines(path, content);
            DebugController.Log($"Writing file '{path}' to disk");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The caller is not told of the failure; it shows in the log alone.
            DebugController.LogError(exception.Message);
        }
    }
}
