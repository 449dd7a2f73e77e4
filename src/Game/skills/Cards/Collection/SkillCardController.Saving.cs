/*
 * Writes cards, hero skills and the two selected slots into one JSON record and restores them from
 * it. Loading fills the existing records instead of creating new ones, since armies and widgets
 * hold those very objects. It resets them, loads the entries, applies the player's level and
 * restores the selection last, because CanAddSkill refuses a card without copies. With neither a
 * cloud nor a local record, a new collection is started.
 */
namespace Marchwyn.ActiveSkills;

// The collection's saved record.
public sealed partial class SkillCardController
{
    public const string SaveKey = "SkillCardSave";

    private const string CardsField = "SkillCardInventory";
    private const string HeroSkillsField = "SkillCardHeroInventory";
    private const string SelectionField = "SelectedSkillCards";

    public JSONObject SaveValues()
    {
        var json = new JSONObject
        {
            [CardsField] = JSONObject.CreateArray(Cards.Select(static card => card.SerializeSaveData())),
            [HeroSkillsField] = JSONObject.CreateArray(HeroSkills.Select(static skill => skill.SerializeSaveData())),
            [SelectionField] = JSONObject.CreateArray(selectedSkillCard1.ID, selectedSkillCard2.ID),
        };
        Preferences.SetRecord(SaveKey, json);
        // last, so that a failure of the notification service can't cost the record
        UpdateReminder();
        return json;
    }

    /// <summary>Replaces the whole collection with a cloud record or, without one, with the local one.</summary>
    public void LoadValues(JSONObject? json)
    {
        // This also clears remindedCard, so the next SaveValues schedules a reminder for the
        // upgrade that ends next in the loaded collection.
        RemoveLocalNotification();
        json ??= JSONObject.Parse(Preferences.GetText(SaveKey));
        if (json is null)
        {
            StartNewCollection();
            return;
        }
        // Without card records no saved card could find its place, so this returns before anything
        // is reset.
        if (Cards.Count == 0)
        {
            DebugController.LogWarning(
                "Error while loading SkillCard-Inventory, allSkillDatas-Dictionary still empty -> timing issue?"
            );
            return;
        }
        // A card that the record doesn't mention must not keep progress from the collection being
        // replaced.
        ResetRecords();
        LoadEntries(json, CardsField, Cards, static (card, entry) => card.LoadProgress(entry));
        LoadEntries(json, HeroSkillsField, HeroSkills, static (skill, entry) => skill.LoadState(entry));
        // an update may have added cards or lowered their levels
        Unlock(Level.PlayerLevel);
        KeepUnlocked();
        LoadSelection(json[SelectionField]);
    }

    // an interrupted tutorial repeats its lessons on upgrading and equipping; a refresh or a rollback does not
    private void HandleOnSaveGameLoaded()
    {
        if (!TutorialController.Instance.IsInTutorial)
            return;
        RemoveSkillCardFormInventory((int)ActiveSkills.Sword_Tier2, 1);
        RemoveSkillFromSelection(selectedSkillCard1);
    }

    private void StartNewCollection()
    {
        ResetRecords();
        Unlock(Level.PlayerLevel);
        // In the tutorial the first cards come from HandleOnTutorialDialogClosed instead.
        if (TutorialController.Instance.IsInTutorial)
            return;
        foreach (var card in CardSet.StarterCards.Select(GetSkillDataById))
        {
            // The copies must come before the selection, which needs at least one. Health needs no
            // refill here, as ChangeAmount fills it when the amount rises from zero.
            AddSkillCardToInventory(card.ID, CardSet.StarterCopies, refillHealth: false);
            card.SetSeen();
            AddSkillToSelection(card);
        }
    }

    private void LoadEntries(
        JSONObject json,
        string field,
        List<ActiveSkillData> records,
        Action<ActiveSkillData, JSONObject> load
    )
    {
        if (json[field] is not { } entries)
        {
            DebugController.LogWarning($"Unable to Load Player Inventory, Save-JSON has no field '{field}'!");
            return;
        }
        foreach (var entry in entries)
        {
            int id = entry.GetInt("ID", -1);
            // An unknown id costs only its own entry; the loop goes on with the others.
            if (FindById(records, id) is var record && record != noneSkill)
                load(record, entry);
            else
                DebugController.LogWarning(
                    $"Unable to add players Inventory-Entry for SkillCard with id {id}, no such SkillCard defined!"
                );
        }
    }

    private void LoadSelection(JSONObject? saved)
    {
        if (saved is null)
            DebugController.LogWarning(
                $"Unable to Load Selected Skill Cards, Save-JSON has no field '{SelectionField}'!"
            );
        // Anything but an array gives an empty list. That never equals the two current ids, so
        // both slots are cleared.
        List<int> ids = saved is { IsArray: true } ? [.. saved.Select(static id => id.AsInt())] : [];
        // a refresh must not make the listeners take the cards out and put them back
        if (ids.SequenceEqual(GetCurrentSelectedSkillIds()))
            return;
        foreach (var card in GetCurrentSelectedSkillCards().Where(card => card != noneSkill))
            RemoveSkillFromSelection(card);
        // Id 0 finds noneSkill, which CanAddSkill refuses, so gaps close up: a saved [0, 1050]
        // puts card 1050 into the first slot.
        ids.ForEach(id => AddSkillToSelection(GetSkillDataById(id)));
    }

    /// <summary>What the player has unlocked stays unlocked when an update raises its level.</summary>
    private void KeepUnlocked()
    {
        // At player level 6, an unlocked card whose level was raised to 8 gets 6, while one with
        // level 4 keeps 4.
        foreach (var record in Cards.Concat(HeroSkills))
            if (record.State != ActiveSkillData.SkillState.Locked)
                record.UnlockLevel = Math.Min(record.UnlockLevel, Level.PlayerLevel);
        // The heroes carry copies of these levels, so they are filled only after the loop above
        // has lowered them.
        foreach (var hero in Player.Instance.CurrentNation.Heroes)
        {
            hero.UnlockLevelOneStar = GetHeroSkillDataByHeroId(hero.Id, 1).UnlockLevel;
            hero.UnlockLevelTwoStar = GetHeroSkillDataByHeroId(hero.Id, 2).UnlockLevel;
            hero.UnlockLevelThreeStar = GetHeroSkillDataByHeroId(hero.Id, 3).UnlockLevel;
        }
    }
}
