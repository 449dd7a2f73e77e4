namespace Marchwyn.AI;

/// <summary>Targets the nearest free soldiers. The lower the bot's smartness, the nearer they must be.</summary>
public sealed class ActionSetFreeSoldiersAsTarget : ArmyAction
{
    /// <summary>Every bot notices soldiers within this distance.</summary>
    private const float MinNoticeDistance = 25;

    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (army.AiVision.OrNull() is not { } vision || Mercenary.GetNearest(army.GetGroupCenter()) is not { } group)
            return false;
        float sight = float.Lerp(
            MinNoticeDistance,
            vision.GetVisibilityRange(),
            vision.BotDifficulty.SkillSet.Smartness
        );
        if (Vector3.Distance(group.Object.Position, army.GetGroupCenter()) - army.GetWholeSwarmGroupRadius() > sight)
            return false;
        MovementTargetPoint.Value = group.Object.Position;
        return true;
    }
}
