namespace Marchwyn.Core;

/// <summary>Saves a screenshot of every frame to the profile folder, for recording videos.</summary>
public sealed class GrapScreenshot : Component
{
    private int ssn;

    public bool IsRecord { get; set; }

    protected override void Frame()
    {
        if (IsRecord && Preferences.Folder is { } folder)
            World.Current.Screen?.SaveScreenshot(
                Path.Combine(folder, $"screenshot_{ssn++}_{RandomNumbers.Shared.Range(0, 1024)}.png")
            );
    }
}
