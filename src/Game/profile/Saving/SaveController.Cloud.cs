/*
 * Handles the cloud side of saving: a fetched record enters through LoadCloudSave, and the general
 * LoadSave sends it to OfferCloudSave or, in a beta build, loads it directly. An offered record
 * waits in saveFromCloud until OverrideLocalSaveWithCloud brings the answer. Uploads go the other
 * way, from the record of the last save to CloudSave, which may still decline them.
 */
namespace Marchwyn.Profile;

/// <summary>A cloud record that was played longer than the local save replaces it, if the player agrees.</summary>
public sealed partial class SaveController
{
    private const string CloudSaveKey = "CloudSave";

    private SaveGame? saveFromCloud;
    private SaveGame? testCloudSaveGame;
    /// <summary>
    /// True while an offer that arrived outside the main screen waits for the player to get there.
    /// </summary>
    private bool showOverrideFeedback;

    /// <summary>A beta build takes cloud records without asking.</summary>
    private static bool IsBetaVersion => Helpers.GetBundleVersion().Contains('b');

    public bool IsCloudSaveEnabled() => Preferences.GetInt(CloudSaveKey) == 1;

    public void EnableCloudSave(bool active) => Commit(() => Preferences.Set(CloudSaveKey, active ? 1 : 0));

    [PublicAPI]
    public bool ShowCloudSaveOverrideFeedback() => showOverrideFeedback;

    public void LoadCloudSave(SaveGame saveGame)
    {
        // Without this mark LoadSave would load the record at once instead of offering it.
        saveGame.IsCloudSave = true;
        LoadSave(saveGame, isOverride: false, isRefresh: false);
    }

    /// <summary>The player's answer to the offered cloud record.</summary>
    public void OverrideLocalSaveWithCloud(bool doOverride)
    {
        showOverrideFeedback = false;
        if (!doOverride)
            saveFromCloud = null;
        else if (saveFromCloud is not null)
            LoadSave(saveFromCloud, isOverride: true, isRefresh: false);
    }

    /// <summary>Saves and uploads, for the sync button of the options.</summary>
    public void SyncCloudSave()
    {
        // Saving first refreshes currentSaveGame; before the first load Save does nothing, the
        // record may be null, and then nothing is uploaded.
        Save();
        if (currentSaveGame is not null)
            SaveToCloud(currentSaveGame);
    }

    public void SaveToCloud(SaveGame saveGame) => CloudSave.Instance.SaveGame(saveGame);

    // for the debug panel
    public void TestSave()
    {
        Save();
        testCloudSaveGame = currentSaveGame;
    }

    [PublicAPI]
    public void TestLoadFromCloud()
    {
        if (testCloudSaveGame is not null)
            LoadSave(testCloudSaveGame, isOverride: true, isRefresh: false);
    }

    private void OfferCloudSave(SaveGame saveGame)
    {
        if (Preferences.GetInt("ShowOverrideCloudSave", 1) != 1)
            return;
        DebugController.Log(
            $"SaveController.LoadSave: played {PlayedTime} ticks here, {saveGame.PlayedTime} in the cloud"
        );
        // Equal times are not offered. An accepted record of 1000 ticks makes the local time start
        // at 1001, so the same record fails this test afterwards.
        if (!SavegameLoaded || saveGame.PlayedTime <= PlayedTime)
            return;
        saveFromCloud = saveGame;
        if (MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen)
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.OverrideWithCloudSave);
        else
            showOverrideFeedback = true;
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        // During the tutorial the flag stays set, so the question comes at a later change to the
        // main screen.
        if (gameScreen != GameScreen.MainScreen || !showOverrideFeedback || TutorialController.Instance.IsInTutorial)
            return;
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.OverrideWithCloudSave);
        showOverrideFeedback = false;
    }
}
