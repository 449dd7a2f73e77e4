/*
 * Converts the counters and the usage tables to one JSON record and back. SaveValues stores the
 * record under Key and also returns it for the SaveGame, and LoadValues takes such a record or
 * falls back to the stored one. The property names are the saved format, so they must be the same
 * in both methods and must not change while old records exist. The tables pass through WriteUsages
 * and ReadUsages as arrays of an id and a count.
 */
namespace Marchwyn.Profile;

public sealed partial class PlayerStats
{
    public const string Key = "PlayerStats";

    public JSONObject SaveValues()
    {
        var record = new JSONObject
        {
            ["BattleCount"] = BattleCount,
            ["EnemiesAnnihilated"] = EnemiesAnnihilated,
            ["OwnArmyAnnihilated"] = OwnArmyAnnihilated,
            ["TreasuresConquered"] = TreasuresConquered,
            ["LiveMissionsPlayed"] = LiveMissionsPlayed,
            ["LiveMissionsWon"] = LiveMissionsWon,
            ["TotalPlaytimeInSeconds"] = TotalPlaytimeInSeconds,
            ["SkillCardsConquered"] = SkillCardsConquered,
            ["PowerupsConquered"] = PowerupsConquered,
            ["TotalDistanceWalked"] = TotalDistanceWalked,
            ["TotalCollectedGold"] = TotalCollectedGold,
            // "Minutes" holds seconds
            ["HeroUsageTimes"] = WriteUsages(heroUsageTimes, "HeroId", "Minutes"),
            ["SkillUsages"] = WriteUsages(SkillUsages, "ActiveSkillType", "Usages"),
            ["BuffEffectUsages"] = WriteUsages(BuffEffectUsages, "BuffEffectType", "Usages"),
        };
        Preferences.SetRecord(Key, record);
        return record;
    }

    /// <summary>Loads the record, or the stored one when it is null.</summary>
    public void LoadValues(JSONObject? jsonStats)
    {
        // With neither a record nor a stored text that parses, the statistics keep their current
        // values.
        if ((jsonStats ?? JSONObject.Parse(Preferences.GetText(Key))) is not { } record)
            return;
        BattleCount = record.GetUInt("BattleCount");
        EnemiesAnnihilated = record.GetUInt("EnemiesAnnihilated");
        OwnArmyAnnihilated = record.GetUInt("OwnArmyAnnihilated");
        TreasuresConquered = record.GetUInt("TreasuresConquered");
        LiveMissionsPlayed = record.GetUInt("LiveMissionsPlayed");
        LiveMissionsWon = record.GetUInt("LiveMissionsWon");
        TotalPlaytimeInSeconds = record.GetUInt("TotalPlaytimeInSeconds");
        SkillCardsConquered = record.GetUInt("SkillCardsConquered");
        PowerupsConquered = record.GetUInt("PowerupsConquered");
        TotalDistanceWalked = record.GetUInt("TotalDistanceWalked");
        TotalCollectedGold = record.GetUInt("TotalCollectedGold");
        ReadUsages(record["HeroUsageTimes"], heroUsageTimes, "HeroId", "Minutes", static id => id);
        // The cast is not checked: a number without an enum member still becomes a key and is
        // written back by the next save.
        ReadUsages(record["SkillUsages"], SkillUsages, "ActiveSkillType", "Usages", static id => (ActiveSkillType)id);
        ReadUsages(
            record["BuffEffectUsages"],
            BuffEffectUsages,
            "BuffEffectType",
            "Usages",
            static id => (BuffEffect.BuffEffectType)id
        );
    }

    /// <summary>
    /// The array keeps the dictionary's order, on which GetMostUsed relies to settle ties. Enum
    /// keys are written as their numbers, so renaming a member does no harm to saved data but
    /// renumbering does.
    /// </summary>
    private static JSONObject WriteUsages<T>(OrderedDictionary<T, uint> usages, string idName, string countName)
        where T : struct =>
        JSONObject.CreateArray(
            usages.Select(entry => new JSONObject { [idName] = Convert.ToInt32(entry.Key), [countName] = entry.Value })
        );

    private static void ReadUsages<T>(
        JSONObject? entries,
        OrderedDictionary<T, uint> usages,
        string idName,
        string countName,
        Func<int, T> toKey
    )
        where T : struct
    {
        // A missing table leaves the current one untouched, whereas an empty array goes on to
        // clear it.
        if (entries is null)
            return;
        usages.Clear();
        // An entry without an id yields -1 and is skipped. Of duplicate ids the first is kept,
        // where Add would throw: if id 3 appears with 40 and then with 90, the result is 40.
        foreach (var entry in entries)
            if (entry.GetInt(idName, -1) is var id and not -1)
                usages.TryAdd(toKey(id), entry.GetUInt(countName));
    }
}
