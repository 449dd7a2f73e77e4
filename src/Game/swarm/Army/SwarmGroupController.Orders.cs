namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

// Move orders and emojis: sent by the owner, applied on every client.
public sealed partial class SwarmGroupController
{
    private const int RandomEmoji = -1;
    private const int RandomEmojiCount = 4;

    /// <summary>Between two emojis of another player, or his bubbles would cover the screen.</summary>
    private const float EmojiSeconds = 1.5f;

    private Vector3 currentTargetPosition;
    private float nextEmojiAt;

    /// <summary>Fires at the point while the army is aiming, otherwise moves there.</summary>
    public void MoveToPoint(Vector3 tapPosition)
    {
        if (!view.IsMine || IsTerrorGoatOut)
            return;
        if (currentSwarmState == SwarmState.HeroRangeAttack)
            UseHeroSkill(tapPosition);
        else if (currentSwarmState == SwarmState.RangeAttack)
            UseActiveSkill(ActiveSkillType.RangeAttack, tapPosition);
        else
        {
            networkSwarmGroup.SendOnSwarmMove(tapPosition with { Y = 0 });
            return;
        }
        if (isPlayerGroup)
            InputController.Instance.ActionFreezeCoolDownIsActive = true;
    }

    /// <summary>Gathers all swarms at the point.</summary>
    public void MoveToSwarmCenter(Vector3 tapPosition)
    {
        if (!IsTerrorGoatOut)
            networkSwarmGroup.SendOnSwarmStop(tapPosition);
    }

    public void RequestOnMoveToPoint(Vector3 targetPosition)
    {
        currentTargetPosition = targetPosition;
        Move(targetPosition);
    }

    public void Move(Vector3 targetPoint)
    {
        foreach (var swarm in swarms)
            swarm.MoveToPoint(targetPoint);
        OnNewSwarmGroupMoveOrder?.Invoke(groupID, targetPoint);
    }

    public void RequestOnStoppGroupMovement(Vector3 tapPosition) => StoppGroupMovement(tapPosition);

    public void StoppGroupMovement(Vector3 tapPosition)
    {
        foreach (var swarm in swarms)
            swarm.MoveToGroupCenter(tapPosition);
    }

    public void SetCurrentTargetPosition(Vector3 targetPosition) => currentTargetPosition = targetPosition;

    /// <summary>An id of -1 picks one of the first four at random.</summary>
    public void SendEmojiReaction(int emojiId, bool isInViewportEmoji) =>
        networkSwarmGroup.SendEmojiReaction(
            IsAlive() ? GetGroupCenter() : lastSwarmPositon,
            emojiId == RandomEmoji ? RandomNumbers.Shared.Range(0, RandomEmojiCount) : emojiId,
            groupID,
            isInViewportEmoji
        );

    /// <summary>Shows an emoji over the army, or in the list on the screen.</summary>
    public void RequestEmojiReaction(int actorId, Vector3 pos, int emojiId, int swarmGroupId, bool isInViewportEmoji)
    {
        if (SwarmsController.Instance.GetSwarmGroupByID(swarmGroupId) is not { } army)
            return;
        if (!army.IsMine() && Time.Now < army.nextEmojiAt)
            return;
        army.nextEmojiAt = Time.Now + EmojiSeconds;
        if (!isInViewportEmoji)
        {
            EmojiReactionIndicator.Object.SetActive(true);
            EmojiReactionIndicator.SetEmoji(pos, emojiId, actorId, army.GetPlayerName(), army.isPlayerGroup);
        }
        if (isInViewportEmoji || army.IsMine())
            OnEmojiRequested?.Invoke(actorId, emojiId, army.groupID, army.GetPlayerName(), army.isPlayerGroup);
    }
}
