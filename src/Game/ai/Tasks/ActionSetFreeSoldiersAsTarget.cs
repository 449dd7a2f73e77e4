namespace Marchwyn.AI;

/// <summary>Picks the closest free soldiers, to take them along. The duller the bot, the nearer they must be for him to notice.</summary>
public sealed class ActionSetFreeSoldiersAsTarget : ArmyAction
{
    /// <summary>Everybody sees soldiers who are this near.</summary>
    private const float BeforeHisFeet = 25;

    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Act(SwarmGroupController army)
    {
        if (army.AiVision.OrNull() is not { } eyes || Mercenary.GetNearest(army.GetGroupCenter()) is not { } group)
            return false;
        float sight = float.Lerp(BeforeHisFeet, eyes.GetVisibilityRange(), eyes.BotDifficulty.SkillSet.Smartness);
        if (Vector3.Distance(group.Object.Position, army.GetGroupCenter()) - army.GetWholeSwarmGroupRadius() > sight)
            return false;
        MovementTargetPoint.Value = group.Object.Position;
        return true;
    }
}
