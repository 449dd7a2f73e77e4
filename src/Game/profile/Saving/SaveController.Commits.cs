namespace Marchwyn.Profile;

#pragma warning disable RS0030 // the only place that flushes: here the preferences always hold whole steps

/// <summary>Changes of belongings, which reach the disk whole or not at all.</summary>
public sealed partial class SaveController
{
    /// <summary>How often a save that the disk has refused is tried again.</summary>
    private const float RetrySeconds = 3;

    private static bool isCommitting;
    private static bool isSaveRequested;

    private double nextRetryTime;

    private static bool IsLoaded => Instance.Exists() && Instance.SavegameLoaded;

    /// <summary>
    /// Makes a change of belongings and saves it as one step; another thread writes the file. Nested commits join the
    /// outermost one. If the change throws, it is undone.
    /// </summary>
    public static void Commit(Action change)
    {
        // a rollback reloads the keys, so they must hold all that has happened since the last save
        if (!isCommitting && IsLoaded)
            Instance.WriteValues();
        Transact(change);
    }

    /// <summary>Saves at the end of this frame, for a change that is complete in itself, such as a collected coin.</summary>
    public static void RequestSave() => isSaveRequested = true;

    protected override void LateFrame()
    {
        if (Preferences.Problem != SaveProblem.None && Time.ExactReal >= nextRetryTime)
        {
            nextRetryTime = Time.ExactReal + RetrySeconds;
            RequestSave();
        }
        if (isSaveRequested && SavegameLoaded)
            WriteNow();
    }

    private static void WriteNow() => Transact(static () => { });

    /// <summary>A commit that starts from the keys as they are.</summary>
    private static void Transact(Action change)
    {
        if (isCommitting)
        {
            change();
            return;
        }
        isCommitting = true;
        var before = IsLoaded ? Preferences.Snapshot() : null;
        try
        {
            change();
            if (IsLoaded)
                Instance.WriteValues();
            Preferences.FlushInBackground();
            isSaveRequested = false;
        }
        catch when (before is not null)
        {
            RollBack(before);
            throw;
        }
        finally
        {
            isCommitting = false;
        }
    }

    private static void RollBack(JSONObject before)
    {
        Preferences.Restore(before);
        SaveSteps.LoadAll(new SaveGame());
        // the counters have heard of the change
        CurrencyGold.SetGold(CurrencyGold.Gold);
        CurrencyRuby.SetRubies(CurrencyRuby.Rubies);
        CurrencyGlobe.SetGlobes(CurrencyGlobe.Globes);
        Level.SetLevelProgress(0);
    }

    /// <summary>The process may end without another frame.</summary>
    private void SaveAndWait()
    {
        if (!SavegameLoaded)
            return;
        Commit(() =>
        {
            PendingRewards.GrantAll();
            Save();
        });
        Preferences.Flush();
    }
}
