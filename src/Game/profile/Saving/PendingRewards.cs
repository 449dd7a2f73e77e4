namespace Marchwyn.Profile;

/// <summary>
/// Rewards that are earned but wait for an animation. They are part of the save, and each is granted exactly once:
/// when its animation ends, or else at the next pause, quit or start.
/// </summary>
public static class PendingRewards
{
    public const string Key = "PendingRewards";

    private static int lastTicket;

    /// <summary>The waiting rewards by their ticket.</summary>
    private static JSONObject Stored =>
        JSONObject.Parse(Preferences.GetText(Key)) is { IsObject: true } rewards ? rewards : new JSONObject();

    /// <summary>
    /// Saves the reward and returns the ticket for <see cref="Grant(int)"/>. A card's id is the reward's payload.
    /// </summary>
    public static int Add(Reward reward)
    {
        var rewards = Stored;
        do lastTicket++;
        while (rewards.Has($"{lastTicket}"));
        int ticket = lastTicket;
        rewards[$"{ticket}"] = reward.Serialize();
        SaveController.Commit(() => Preferences.SetRecord(Key, rewards));
        return ticket;
    }

    /// <summary>Grants the ticket's reward, unless that has happened already.</summary>
    public static void Grant(int ticket) => Grant($"{ticket}");

    public static void GrantAll()
    {
        foreach (string ticket in Stored.Names)
            SafeCall.Run(ticket, Grant);
    }

    /// <summary>Throws if a stored reward can't be read, and keeps the others.</summary>
    internal static void Validate()
    {
        var rewards = Stored;
        string[] unreadable =
        [
            .. rewards.Names.Where(ticket =>
                !Enum.IsDefined(typeof(RewardType), rewards[ticket]?.GetText("RewardType") ?? "")
            ),
        ];
        if (unreadable.Length == 0)
            return;
        foreach (string ticket in unreadable)
            rewards[ticket] = null;
        Preferences.SetRecord(Key, rewards);
        throw new FormatException("a pending reward has an unknown type");
    }

    private static void Grant(string ticket)
    {
        var rewards = Stored;
        if (Reward.Parse(rewards[ticket]) is not { } reward)
            return;
        rewards[ticket] = null;
        SaveController.Commit(() =>
        {
            Preferences.SetRecord(Key, rewards);
            if (reward.RewardType != RewardType.Skill)
                Player.Instance.AddReward(reward);
            else if (int.TryParse(reward.Payload, out int cardId))
                SkillCardController.Instance.AddSkillCardToInventory(cardId, reward.RewardValue, refillHealth: false);
        });
    }
}
