namespace Marchwyn.Tests.Game.Network;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Pickups;
using Marchwyn.SwarmLogic;

/// <summary>The orders of a player who seeks fights.</summary>
internal static class ScriptedPlayer
{
    private const float AttackRange = 80;

    /// <summary>The army attacks a near one of another level, weaker or not, or else recruits.</summary>
    public static void Act()
    {
        if (SwarmGroupController.Instance.OrNull() is not { } own || !own.IsAlive())
            return;
        var target = SwarmsController
            .Instance.GetAllSwarmGroups()
            .Where(other => other.IsAlive() && other.GetGroupStrength() != own.GetGroupStrength())
            .MinBy(other => Vector3.Distance(other.GetGroupCenter(), own.GetGroupCenter()));
        if (target is not null && Vector3.Distance(target.GetGroupCenter(), own.GetGroupCenter()) < AttackRange)
            own.MoveToPoint(target.GetGroupCenter());
        else if (Mercenary.GetNearest(own.GetGroupCenter()) is { } recruits)
            own.MoveToPoint(recruits.Object.Position);
    }
}
