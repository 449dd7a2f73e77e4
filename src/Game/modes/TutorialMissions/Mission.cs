namespace Marchwyn.Modes;

/// <summary>A task of the tutorial, and the player's progress in it.</summary>
public sealed class Mission
{
    private bool isDone;
    private bool isSkipped;

    /// <summary>The mission's number as a string.</summary>
    public string MissionID { get; set; } = "";

    /// <summary>One of <see cref="TutorialMissions"/>.</summary>
    public int Number => int.TryParse(MissionID, out int number) ? number : 0;

    /// <summary>The term of the task's text.</summary>
    public string DescriptionKey { get; set; } = "";
    public MissionType MissionType { get; set; }
    public MissionTarget MissionTarget { get; set; }
    public int TargetValue { get; set; }
    public int CurrentValue { get; set; }

    /// <summary>Applies a report; true when it matches and the target is reached.</summary>
    public bool CheckMission(MissionType missionType, MissionTarget missionTarget, int value)
    {
        if (missionType != MissionType || missionTarget != MissionTarget)
            return false;
        CurrentValue = (int)Math.Clamp((long)CurrentValue + value, 0, TargetValue);
        if (CurrentValue < TargetValue)
            return false;
        isDone = true;
        return true;
    }

    public bool IsDone() => isDone;

    [PublicAPI]
    public bool IsSkipped() => isSkipped;

    /// <summary>Skips the mission.</summary>
    [PublicAPI]
    public void SetDone() => isDone = isSkipped = true;

    /// <summary>Marks the mission as done.</summary>
    [PublicAPI]
    public void IsFinishedOnce() => isDone = true;

    public void ResetProgress() => (CurrentValue, isDone) = (0, false);

    public JSONObject Save() =>
        new()
        {
            ["id"] = MissionID,
            ["done"] = isDone,
            ["value"] = CurrentValue,
        };

    [PublicAPI]
    public void Load(JSONObject json)
    {
        MissionID = json.GetText("id");
        isDone = json.GetBool("done");
        CurrentValue = json.GetInt("value");
    }
}
