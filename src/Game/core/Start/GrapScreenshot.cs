namespace Marchwyn.Core;

/// <summary>Saves picture after picture into the player's folder, for whoever makes a film of the game.</summary>
public sealed class GrapScreenshot : Component
{
    private int ssn;

    public bool IsRecord { get; set; }

    protected override void Frame()
    {
        if (IsRecord && Preferences.Folder is { } folder)
            World.Current.Screen?.Save(
                Path.Combine(folder, $"screenshot_{ssn++}_{RandomNumbers.Shared.Range(0, 1024)}.png")
            );
    }
}
