namespace Marchwyn.Modes;

/// <summary>Counts the live missions won towards a bonus chest.</summary>
public sealed class ChestMission
{
    public int TargetValue { get; set; } = 1;
    public int CurrentValue { get; set; }

    /// <summary>The chest that it pays. The server's tuning arrives after the start, so it is looked up each time.</summary>
    public Chest Chest => ChestController.Instance.GetChestOfType(Balancing.Instance.MissionChestType);

    public void IncreaseMissionProgress(int amount) => SetCurrentValue(CurrentValue + amount);

    public void SetCurrentValue(int current) => CurrentValue = Math.Clamp(current, 0, TargetValue);

    public float GetProgress() => (float)CurrentValue / TargetValue;

    public string GetProgressString() => $"{CurrentValue}/{TargetValue}";

    public void ResetProgress() => CurrentValue = 0;
}
