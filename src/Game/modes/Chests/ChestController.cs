/*
 * Fills slots with chests from finished missions, follows their timers, and saves and restores
 * them with the mission's progress. Created empties everything, and LoadValues then puts a saved
 * state over it. While the component is enabled, each tick moves a slot whose time has run out
 * from IsOpening to Opened, and SkipOpening reaches the same state for a price. Changes of slots
 * and progress that belong together run inside one SaveController.Commit, which may be nested.
 */
namespace Marchwyn.Modes;

using ChestSlotState = ChestSlot.ChestSlotState;

/// <summary>Owns the kinds of chests, the player's slots and the chest mission.</summary>
public sealed partial class ChestController : Component
{
    public const string Key = "chests";

    private readonly ChestSlot[] slots = [new(), new(), new(), new()];

    public static ChestController Instance { get; private set; }

    public List<Chest> Chests { get; set; } = [];
    public ChestMission ChestMission { get; set; }

    /// <summary>In display order.</summary>
    public IReadOnlyList<ChestSlot> Slots => slots;

    /// <summary>Puts the chest into the first empty slot; without one it is lost.</summary>
    public void AddChest(Chest chest)
    {
        // The search runs in array order, so the lowest empty index is filled first.
        if (Array.Find(slots, static slot => slot.SlotState == ChestSlotState.Empty) is not { } emptySlot)
        {
            DebugController.Log("No Empty Slot available");
            return;
        }
        SaveController.Commit(() =>
        {
            emptySlot.SetChest(chest);
            if (!TutorialController.Instance.IsInTutorial)
                QuestController.Instance.CheckQuests(QuestType.Collect, QuestTargetType.Chest, 1);
        });
    }

    /// <summary>
    /// Null if no kind matches; of two kinds with the same type, the first in the list is found.
    /// </summary>
    public Chest? GetChestByType(Chest.ChestType chestType) => Chests.Find(chest => chest.chestType == chestType);

    /// <summary>Falls back to the first kind of chest.</summary>
    public Chest GetChestOfType(Chest.ChestType chestType) => GetChestByType(chestType) ?? Chests[0];

    public void AddTutorialChest() =>
        SaveController.Commit(() =>
        {
            // Emptying the slots first guarantees that AddChest finds room, so the tutorial chest
            // lands in the first slot.
            ResetChests();
            AddChest(GetChestOfType(Chest.ChestType.Tutorial));
        });

    public void ResetChests()
    {
        Array.ForEach(slots, static slot => slot.Reset());
        ChestMission.ResetProgress();
    }

    /// <summary>Only one chest opens at a time.</summary>
    public bool CanStartOpen() => !Array.Exists(slots, static slot => slot.SlotState == ChestSlotState.IsOpening);

    public int CountChestsReadyToOpen() => slots.Count(static slot => slot.SlotState == ChestSlotState.ReadyToOpen);

    [PublicAPI]
    public void IncreaseChestMissionProgress(int missionsWon) =>
        SaveController.Commit(() => ChestMission.IncreaseMissionProgress(missionsWon));

    public void CheckChestOpeningState()
    {
        // CheckOpening looks only at the time, so the state is tested here; otherwise a waiting
        // chest with an old start time would turn to Opened.
        foreach (var slot in slots)
            if (slot.SlotState == ChestSlotState.IsOpening)
                slot.CheckOpening();
    }

    /// <summary>Pays for the rest of the slot's opening time; false if it is not opening or the player is short.</summary>
    public bool SkipOpening(ChestSlot slot)
    {
        if (slot is not { SlotState: ChestSlotState.IsOpening, Chest: { } chest })
            return false;
        // Any skip currency other than gold is charged as rubies.
        var currency = chest.SkipCurrency == RewardType.Gold ? RewardType.Gold : RewardType.Rubies;
        var price = new Reward(currency, slot.CalcSkipPrice(), "");
        return Payment.TryBuy(price, SinkType.Chest, () => slot.SetState(ChestSlotState.Opened));
    }

    // for the debug panel
    [PublicAPI]
    public void TestAddChest() => AddChest(GetChestOfType(Chest.ChestType.Bronze));

    public JSONObject SaveValues()
    {
        var record = new JSONObject
        {
            ["slots"] = JSONObject.CreateArray(slots.Select(static slot => slot.Save())),
            ["missions"] = ChestMission.CurrentValue,
        };
        Preferences.SetRecord(Key, record);
        return record;
    }

    public void LoadValues(JSONObject? jsonSave)
    {
        if ((jsonSave ?? JSONObject.Parse(Preferences.GetText(Key))) is not { } record)
            return;
        // Zip stops at the shorter side, so slots without a record keep their state. A filled slot
        // looks up its chest through Instance and Chests, so both must be ready before this runs.
        foreach (var (slot, slotRecord) in slots.Zip(record["slots"] ?? []))
            slot.Load(slotRecord);
        // The value is clamped to the mission's TargetValue, which must therefore be set
        // beforehand.
        ChestMission.SetCurrentValue(record.GetInt("missions"));
    }

    protected override void Created()
    {
        Instance = this;
        // This resets ChestMission too, so it must be assigned before Created runs.
        ResetChests();
    }

    protected override void Enabled()
    {
        TimeController.OnTickAction += CheckChestOpeningState;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled()
    {
        // These events are static and would keep calling a disabled controller, so each
        // subscription in Enabled needs its counterpart here.
        TimeController.OnTickAction -= CheckChestOpeningState;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
    }

    internal void HandleOnLiveMissionFinished(string winnerName, int winnerID) =>
        SaveController.Commit(() =>
        {
            var balancing = Balancing.Instance;
            // A winner id of 0 or less is never a win, even if the local actor has the same
            // number.
            bool hasWon = winnerID > 0 && winnerID == Multiplayer.Client.LocalPlayer.Actor;
            AddChest(GetChestOfType(hasWon ? balancing.MissionWonChestType : balancing.MissionLostChestType));
            if (hasWon)
                ChestMission.IncreaseMissionProgress(1);
        });
}
