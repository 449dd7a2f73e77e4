namespace Marchwyn.Services;

/// <summary>The state of one free-rubies task.</summary>
public sealed class PreOfferwallTask(PreOfferwallType type, int started, Reward reward, int priority)
{
    public const int NeverStarted = -1;

    public PreOfferwallType Type { get; } = type;

    /// <summary>The device's local time of the last start, in seconds since 1970.</summary>
    public int Started { get; set; } = started;
    public PreOfferwallState State { get; set; }
    public Reward TaskReward { get; set; } = reward;

    /// <summary>A negative value hides the task.</summary>
    public int Priority { get; set; } = priority;

    public bool IsRepeatable => Type >= PreOfferwallType.SocialShare;
    public bool IsOfferWall => Type is PreOfferwallType.OfferwallOther or PreOfferwallType.OfferwallMain;
    public bool IsShare =>
        Type is PreOfferwallType.SocialShare or PreOfferwallType.ChatAppShare or PreOfferwallType.NativeShare;

    /// <summary>The reward is today's, not the saved one.</summary>
    public static PreOfferwallTask ParseJson(JSONObject json)
    {
        var type = (PreOfferwallType)json.GetInt("type");
        var reward = PreOfferwallController.Instance.GetRewardByType(type);
        return new(type, json.GetInt("started", NeverStarted), reward, priority: 0)
        {
            State = (PreOfferwallState)json.GetInt("state"),
        };
    }

    /// <summary>Tasks are shared, never copied.</summary>
    [PublicAPI]
    public PreOfferwallTask Clone() => this;

    public JSONObject GetJson() =>
        new()
        {
            ["type"] = (int)Type,
            ["started"] = Started,
            ["state"] = (int)State,
            ["reward"] = new JSONObject
            {
                ["RewardType"] = (int)TaskReward.RewardType,
                ["RewardValue"] = TaskReward.RewardValue,
            },
        };
}
