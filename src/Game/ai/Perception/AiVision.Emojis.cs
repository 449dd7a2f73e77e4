namespace Marchwyn.AI;

// The bot's emoji reactions.
public sealed partial class AiVision
{
    private Routine? emojiRoutine;

    /// <summary>
    /// With this probability, sends an emoji after a short delay. It replaces one that is still pending.
    /// </summary>
    public void SendEmoji(bool happy, float probability)
    {
        if (!Multiplayer.Client.IsMaster || !Helpers.RollTwoFaceDiceWithChance(probability))
            return;
        emojiRoutine?.Stop();
        emojiRoutine = StartRoutine(ShowEmoji(GetEmojiId(happy)));
    }

    public static int GetEmojiId(bool happy) => RandomNumbers.Shared.Range(0, 2) + (happy ? 0 : 2);

    private IEnumerator<Wait> ShowEmoji(int id)
    {
        yield return Wait.Seconds(RandomNumbers.Shared.Range(1f, 2f));

        // another client may be the bot's master by now
        if (Multiplayer.Client.IsMaster && mySwarmGroupController.Exists())
            mySwarmGroupController.SendEmojiReaction(id, false);
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        if (!mySwarmGroupController.Exists() || mySwarmGroupController.IsPlayerGroup())
            return;
        bool isWinner = winnerID == mySwarmGroupController.GetGroupID();
        SendEmoji(isWinner, isWinner ? 1 : 0.7f);
    }

    /// <summary>
    /// A bot reacts to its death only when the killer is the master's own player.
    /// </summary>
    private void HandleOnPlayerKilled(
        int victimGroupId,
        int killerGroupId,
        bool isVictimHuman,
        SwarmController.HitByType hitByType
    )
    {
        if (!mySwarmGroupController.Exists() || victimGroupId != mySwarmGroupController.GetGroupID())
            return;
        CancelCalls(nameof(ChooseSkillCards));
        if (!mySwarmGroupController.IsPlayerGroup() && killerGroupId == Multiplayer.Client.LocalPlayer.Actor)
            SendEmoji(false, 0.6f);
    }
}
