/*
 * Holds the quality level, which sets the frame rate limit and helps decide whether bots run their
 * full AI. When no level is stored in the preferences, CheckDevicePerformance derives one through
 * Classify from the processor cores and the memory. A change takes effect at once but lasts beyond
 * this run only after SaveValues has stored it.
 */
namespace Marchwyn.Core;

public sealed partial class OptionController
{
    /// <summary>Four cores give medium quality, although the log's established wording says otherwise.</summary>
    private const int HighEndCores = 5;
    private const int LowEndCores = 2;
    /// <summary>
    /// Both memory limits are exclusive: a device with exactly 2048 MB does not count as high end,
    /// and one with exactly 1024 MB gets low quality.
    /// </summary>
    private const int HighEndMegabytes = 2048;
    private const int LowEndMegabytes = 1024;
    private const string QualityKey = "QualitySettings";

    private Enums.Quality currentQuality;
    private bool isDeviceSetup;

    /// <summary>The level of detail and the frame rate.</summary>
    public Enums.Quality CurrentQuality
    {
        get => currentQuality;
        set
        {
            currentQuality = value;
            World.Current.MaxFrameRate = value == Enums.Quality.High ? 60 : 30;
        }
    }

    /// <summary>
    /// The shift by 20 bits turns bytes into whole megabytes, so 2,147,483,648 bytes give 2048. The
    /// limit is applied before the cast, which could otherwise overflow.
    /// </summary>
    private static int MemoryMegabytes =>
        (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The device is fast enough for the full bot AI.</summary>
    public bool IsSmartAiEnabled() =>
        currentQuality == Enums.Quality.High
        || (System.Environment.ProcessorCount >= HighEndCores && MemoryMegabytes > HighEndMegabytes);

    /// <summary>
    /// Better quality has the smaller enum number, so a step up subtracts 1 and stops at High,
    /// while LowerQualitySettings adds 1 and stops at Low.
    /// </summary>
    [PublicAPI]
    public void IncreaseQualitySettings() =>
        CurrentQuality = (Enums.Quality)Math.Max((int)currentQuality - 1, (int)Enums.Quality.High);

    [PublicAPI]
    public void LowerQualitySettings() =>
        CurrentQuality = (Enums.Quality)Math.Min((int)currentQuality + 1, (int)Enums.Quality.Low);

    /// <summary>Switches to full screen at a multiple of the current resolution, to relieve a slow graphics card.</summary>
    [PublicAPI]
    public void ScaleResolution(float factor)
    {
        var size = World.Current.Input.ScreenSize * factor;
        var (width, height) = ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        World.Current.RequestResolution(width, height);
        DebugController.Log($"set resolution to {width}x{height}, factor x{factor}");
    }

    /// <summary>Selects the quality from the hardware, once, unless the player has chosen one.</summary>
    public void CheckDevicePerformance()
    {
        if (isDeviceSetup)
            return;
        // Set even when a stored level is found, so loading another saved game does not classify
        // the device again.
        isDeviceSetup = true;
        if (!Preferences.Has(QualityKey))
            CurrentQuality = Classify(System.Environment.ProcessorCount, MemoryMegabytes);
    }

    internal static Enums.Quality Classify(int cores, int megabytes)
    {
        var byCores =
            cores <= LowEndCores ? Enums.Quality.Low
            : cores >= HighEndCores ? Enums.Quality.High
            : Enums.Quality.Medium;
        DebugController.Log(
            "Device Performance Check | "
                + byCores switch
                {
                    Enums.Quality.Low => "2 or less CPU cores -> Low-Performance",
                    Enums.Quality.High => "4 or more CPU cores -> High-Performance",
                    _ => "less than 4 CPU cores -> Medium-Performance",
                }
        );
        DebugController.Log("SystemMemory: " + megabytes);
        // Memory can only lower the level that the cores gave. Above 2048 MB it stands; from 1025
        // to 2048 MB only High has to drop. Four cores with 1500 MB therefore stay at Medium,
        // while eight cores with 2048 MB go on to the checks below.
        if (megabytes > HighEndMegabytes || (megabytes > LowEndMegabytes && byCores != Enums.Quality.High))
            return byCores;

        if (byCores == Enums.Quality.High)
            DebugController.Log(
                "Device Performance Check | High-Performance Device (CPU), but 2GB or less RAM -> Medium-Performance"
            );
        // Only High can get here with more than 1024 MB, because the other levels have returned
        // above.
        if (megabytes > LowEndMegabytes)
            return Enums.Quality.Medium;
        DebugController.Log(
            "Device Performance Check | "
                + (
                    byCores == Enums.Quality.High
                        ? "High-Performance Device (CPU), less than 1GB of RAM -> Low-Performance"
                        : "1GB or less of RAM -> Low-Performance"
                )
        );
        return Enums.Quality.Low;
    }
}
