namespace Marchwyn.Core;

public sealed partial class OptionController
{
    private const int ManyCores = 5;
    private const int FewCores = 2;
    private const int MuchMemory = 2048;
    private const int LittleMemory = 1024;
    private const string QualityKey = "QualitySettings";

    private Enums.Quality currentQuality;
    private bool isDeviceSetup;

    /// <summary>How much is shown, and how smoothly.</summary>
    public Enums.Quality CurrentQuality
    {
        get => currentQuality;
        set
        {
            currentQuality = value;
            World.Current.FrameRate = value == Enums.Quality.High ? 60 : 30;
        }
    }

    private static int MemoryMegabytes =>
        (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The device can let all bots think as well as they can.</summary>
    public bool IsSmartAiEnabled() =>
        currentQuality == Enums.Quality.High
        || (System.Environment.ProcessorCount >= ManyCores && MemoryMegabytes > MuchMemory);

    public void IncreaseQualitySettings() =>
        CurrentQuality = (Enums.Quality)Math.Max((int)currentQuality - 1, (int)Enums.Quality.High);

    public void LowerQualitySettings() =>
        CurrentQuality = (Enums.Quality)Math.Min((int)currentQuality + 1, (int)Enums.Quality.Low);

    /// <summary>Chooses the quality by what the device can do, once, and never against the player's own choice.</summary>
    public void CheckDevicePerformance()
    {
        if (isDeviceSetup)
            return;
        isDeviceSetup = true;
        if (!Preferences.Has(QualityKey))
            CurrentQuality = Classify(System.Environment.ProcessorCount, MemoryMegabytes);
    }

    internal static Enums.Quality Classify(int cores, int megabytes)
    {
        var byCores =
            cores <= FewCores ? Enums.Quality.Low
            : cores >= ManyCores ? Enums.Quality.High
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
        if (megabytes > MuchMemory || (megabytes > LittleMemory && byCores != Enums.Quality.High))
            return byCores;

        if (byCores == Enums.Quality.High)
            DebugController.Log(
                "Device Performance Check | High-Performance Device (CPU), but 2GB or less RAM -> Medium-Performance"
            );
        if (megabytes > LittleMemory)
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
