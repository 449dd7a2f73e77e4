namespace Marchwyn.Modes;

/// <summary>One of the places in which a chest waits and opens.</summary>
public sealed class ChestSlot
{
    public enum ChestSlotState
    {
        Empty,
        ReadyToOpen,
        IsOpening,
        Opened,
    }

    public static event Action? OnChestTimerStarted;

    private event Action? OnStateChanged;

    private ChestSlotState slotState;
    private DateTime startOpenTime = DateTime.UnixEpoch;

    /// <summary>The chest in the slot; in an empty slot, the last one or none.</summary>
    public Chest? Chest { get; private set; }

    public ChestSlotState SlotState
    {
        get => slotState;
        set => SetState(value);
    }

    public void RegisterOnStateChanged(Action action) => OnStateChanged += action;

    public void DeRegisterOnStateChanged(Action action) => OnStateChanged -= action;

    public void SetState(ChestSlotState state)
    {
        SaveController.Commit(() => slotState = state);
        SafeCall.Raise(this, OnStateChanged);
    }

    /// <summary>Empties the slot without telling the listeners.</summary>
    public void Reset() => slotState = ChestSlotState.Empty;

    public void SetChest(Chest chest)
    {
        Chest = chest;
        SetState(ChestSlotState.ReadyToOpen);
    }

    public void StartOpen()
    {
        startOpenTime = CountdownClock.Now;
        SetState(ChestSlotState.IsOpening);
        SafeCall.Raise(this, OnChestTimerStarted);
    }

    /// <summary>Negative once the time has passed.</summary>
    public TimeSpan GetRemainingTime() =>
        CountdownClock.GetTimeLeft(startOpenTime, TimeSpan.FromSeconds(Chest?.OpenDurationInSec ?? 0));

    public void CheckOpening()
    {
        if (GetRemainingTime() < TimeSpan.Zero)
            SetState(ChestSlotState.Opened);
    }

    /// <summary>Falls with the remaining time, from the chest's full price to 0, wherever the clock is set.</summary>
    public int CalcSkipPrice()
    {
        if (Chest is not { } chest)
            return 0;
        float seconds = (float)GetRemainingTime().TotalSeconds;
        float price = Helpers.FXLinear(seconds, 0, chest.OpenDurationInSec, 0, chest.SkipPrice, false);
        return (int)Math.Clamp(MathF.Ceiling(price), 0, chest.SkipPrice);
    }

    public JSONObject Save()
    {
        var record = new JSONObject { ["state"] = (int)slotState };
        if (slotState == ChestSlotState.Empty || Chest is null)
            return record;
        record["chest"] = (int)Chest.chestType;
        record["time"] = Helpers.UnixTimestampFromDateTime(startOpenTime);
        return record;
    }

    public void Load(JSONObject json)
    {
        slotState = (ChestSlotState)json.GetInt("state");
        // an unknown state would block the slot for good
        if (!Enum.IsDefined(slotState))
            slotState = ChestSlotState.ReadyToOpen;
        startOpenTime = SavedTime.Find(json, "time") ?? DateTime.UnixEpoch;
        Chest =
            slotState == ChestSlotState.Empty
                ? null
                : ChestController.Instance.GetChestOfType((Chest.ChestType)json.GetInt("chest"));
        SafeCall.Raise(this, OnStateChanged);
    }
}
