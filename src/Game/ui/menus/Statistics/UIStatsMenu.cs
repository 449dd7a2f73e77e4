/*
 * Saves a screenshot through a single routine, which ActionShare restarts on each tap, so a second
 * tap abandons the wait of the first. Success is judged by whether the file exists.
 */
namespace Marchwyn.UI;

/// <summary>The share button: it saves a picture of the statistics in the profile's folder.</summary>
public sealed class UIStatsMenu : Component
{
    private const float WriteTimeoutSeconds = 5;

    /// <summary>Tells whether the picture was saved.</summary>
    public Text Notice { get; set; }

    public void ActionShare()
    {
        StopRoutines();
        StartRoutine(CreateScreenShot());
    }

    protected override void Enabled()
    {
        Notice.Value = "";
        // The button hides itself when there is no screen to capture or no folder to write to.
        Object.SetActive(World.Current.Screen is not null && Preferences.Folder is not null);
    }

    private IEnumerator<Wait> CreateScreenShot()
    {
        Notice.Value = "";
        yield return Wait.NextFrame;
        string file = Path.Combine(Preferences.Folder ?? "", $"ScreenShot_{DeviceClock.Now.Ticks}.png");
        World.Current.Screen?.SaveScreenshot(file);
        // The wait ends when the file appears or after five seconds, so the file is checked once
        // more to pick the message.
        double deadline = Time.Now + WriteTimeoutSeconds;
        yield return Wait.Until(() => File.Exists(file) || Time.Now > deadline, 0.1f);
        Notice.Value = Texts.Get(File.Exists(file) ? "Stats.Share.Saved" : "Stats.Share.Failed");
    }
}
