/*
 * Runs the controllers' save and load methods as separate guarded steps. SaveAll collects the
 * returned sections in a new SaveGame, and LoadAll hands the sections of one back in an order on
 * which some controllers depend. Load also takes the preference keys that a step reads, so that it
 * can check the texts beforehand and keep copies through KeepAside if they are damaged. A new
 * controller needs a line in both methods, and its JSON keys listed in its Load call.
 */
namespace Marchwyn.Profile;

/// <summary>
/// Which controllers are saved and loaded, and in which order. A failure in one step does not affect the others.
/// </summary>
internal static class SaveSteps
{
    private const string DamagedSuffix = ".damaged";

    /// <summary>Lets every controller write its preference keys, and gathers their records.</summary>
    public static SaveGame SaveAll()
    {
        var save = new SaveGame();
        // Guarded like the others, but it has no section in the record.
        Save(CountdownClock.SaveValues);
        // The assignment is part of the step: if SaveValues throws, the section stays null in the
        // record.
        Save(() => save.PlayerData = Player.Instance.SaveValues());
        Save(() => save.IabData = IABController.Instance.SaveValues());
        Save(() => save.QuestData = QuestController.Instance.SaveValues());
        Save(() => save.PlayerStatsData = PlayerStats.Instance.SaveValues());
        Save(() => save.TutorialData = TutorialController.Instance.SaveValues());
        Save(() => save.OptionData = OptionController.Instance.SaveValues());
        Save(() => save.ServerCommunicationData = ServerCommunicationController.Instance.SaveValues());
        Save(() => save.ShareData = ShareController.Instance.SaveValues());

        Save(() => save.RemoteNotficationData = RemoteNotificationController.Instance.SaveValues());
        Save(() => save.SkillCardsData = SkillCardController.Instance.SaveValues());
        Save(() => save.SpecialOfferData = SpecialOfferController.SaveValues());
        Save(() => save.TrackingStatsData = AnalyticsController.Instance.SaveValues());
        Save(() => save.CompetitionData = CompetitionController.Instance.SaveValues());
        Save(() => save.GoldSessionData = GameController.Instance.SaveValues());
        Save(() => save.AutoLeagueData = LeagueDataController.Instance.SaveValues());
        Save(() => save.ServerCommunicationCacheData = ServerCommunicationCache.SaveValues());

        // This section reaches the record in memory only, as SaveGame leaves it out of its JSON.
        // After a round trip through JSON, LoadAll therefore passes null to the chest controller.
        Save(() => save.ChestData = ChestController.Instance.SaveValues());
        // The remaining steps put nothing into the record and are run for what the controllers
        // store themselves.
        Save(() => PreOfferwallController.Instance.SaveValues());
        Save(() => AppOfTheDayController.Instance.SaveValues());
        Save(() => GameState.Instance.SaveValues());
        Save(() => FriendsController.Instance.SaveValues());
        Save(() => AudioLocator.GetAudio().SaveValues());
        return save;
    }

    /// <summary>Hands every controller its section; without one it reads its own preference keys.</summary>
    public static void LoadAll(SaveGame save)
    {
        // first, because others ask for the time and the step while they load
        Load(CountdownClock.LoadValues);
        Load(() => TutorialController.Instance.LoadValues(save.TutorialData));
        Load(() => Player.Instance.LoadValues(save.PlayerData), Player.StoredNationKey);
        // The controller learns only whether the save has a section for it, not what the section
        // contains.
        Load(
            () => IABController.Instance.LoadValues(save.IabData is not null),
            IABController.OwnedItemsKey,
            IABController.StatisticsKey
        );
        Load(() => QuestController.Instance.LoadValues(save.QuestData), QuestController.Key);
        Load(() => PlayerStats.Instance.LoadValues(save.PlayerStatsData), PlayerStats.Key);
        Load(() => OptionController.Instance.LoadValues(save.OptionData));
        Load(
            () => ServerCommunicationController.Instance.LoadValues(save.ServerCommunicationData),
            ServerCommunicationController.RecordKey,
            PendingScore.Key,
            PendingAcknowledgements.Gifts.Key,
            PendingAcknowledgements.LeagueResults.Key
        );
        Load(() => ShareController.Instance.LoadValues(save.ShareData));

        Load(
            () => RemoteNotificationController.Instance.LoadValues(save.RemoteNotficationData),
            RemoteNotificationController.Key
        );
        Load(() => SkillCardController.Instance.LoadValues(save.SkillCardsData), SkillCardController.SaveKey);
        Load(() => SpecialOfferController.LoadValues(save.SpecialOfferData), SpecialOfferController.Key);
        // Without keys there is nothing to check or copy, so Load only keeps an exception from
        // stopping the later steps.
        Load(() => AudioLocator.GetAudio().LoadValues());
        Load(() => AnalyticsController.Instance.LoadValues(save.TrackingStatsData), TrackingState.Key);
        // Must stay after PlayerStats: if the server time is already known, this step may start a
        // competition and take the current score as its starting value. Statistics not yet loaded
        // would give a wrong start.
        Load(() => CompetitionController.Instance.LoadValues(save.CompetitionData));
        Load(() => GameController.Instance.LoadValues(save.GoldSessionData));
        Load(() => GameState.Instance.LoadValues(), GameState.RecordKey, GameState.AccountKey);
        // after the identity, by which the league's listeners find the player's row
        Load(
            () => LeagueDataController.Instance.LoadValues(save.AutoLeagueData),
            LeagueDataController.RecordKey,
            PendingLeagueResults.Key
        );
        Load(
            () => ServerCommunicationCache.LoadValues(save.ServerCommunicationCacheData),
            ServerCommunicationCache.Key
        );
        Load(() => ChestController.Instance.LoadValues(save.ChestData), ChestController.Key);
        Load(() => FriendsController.Instance.LoadValues(), FriendsController.Key);
        // Null because SaveGame has no section for this controller or the next.
        Load(() => PreOfferwallController.Instance.LoadValues(null), PreOfferwallController.Key);
        Load(() => AppOfTheDayController.Instance.LoadValues(null), AppOfTheDayController.Key);

        Load(PendingRewards.Validate, PendingRewards.Key);
        // the queue is read from its key each time, so it only needs the check for damage
        Load(static () => { }, DailyRewardController.QueueKey);
    }

    private static void Save(Action step) => SafeCall.Run(SaveController.Instance, step);

    /// <summary>
    /// Runs a load step that reads JSON records from these keys. A record that is not JSON, or that makes the step
    /// fail, is copied aside, because the next save overwrites it.
    /// </summary>
    private static void Load(Action step, params string[] recordKeys)
    {
        // The texts are read before the step can change them, and ToList fixes them: a lazy query
        // would read the keys again in the catch block, after a delete or a partial load. Empty
        // texts are dropped, since a key without content is not damage.
        var records = recordKeys
            .Select(static key => (Key: key, Text: Preferences.GetText(key)))
            .Where(static record => record.Text.Length > 0)
            .ToList();
        foreach (var (key, text) in records)
        {
            // Only an object or an array at the top level counts as a record. A bare number or
            // string is treated like text that does not parse.
            if (JSONObject.Parse(text) is { IsObject: true } or { IsArray: true })
                continue;
            KeepAside(key, text);
            // Removed only after the copy is made, so that the step below finds no record under
            // this key instead of the broken one.
            Preferences.Delete(key);
        }
        // The step runs even if a record was damaged, because its other keys or its section of the
        // save may still be good.
        try
        {
            step();
        }
        catch (Exception exception)
        {
            SafeCall.LogException(SaveController.Instance, exception);
            // Which record caused the failure is unknown, so each non-empty one is copied. The
            // keys themselves are not deleted here. A record already put aside above is not
            // duplicated, as KeepAside recognises its text.
            records.ForEach(static record => KeepAside(record.Key, record.Text));
        }
    }

    /// <summary>
    /// Stores the text under the first name that is free or already holds the same text, so an
    /// earlier copy with other content is never overwritten.
    /// </summary>
    private static void KeepAside(string key, string text)
    {
        string asideKey = key + DamagedSuffix;
        // The text is passed as the default, so a missing key compares as equal and ends the loop.
        // If 'PlayerStats.damaged' holds a different text, the next names tried are
        // 'PlayerStats.damaged2' and 'PlayerStats.damaged3'.
        for (int number = 2; Preferences.GetText(asideKey, text) != text; number++)
            asideKey = key + DamagedSuffix + number;
        Preferences.Set(asideKey, text);
        Log.Warning($"the saved record '{key}' is damaged: kept as '{asideKey}'");
    }
}
