/*
 * Answers where a simulated player could go, from the live state of the match and without keeping
 * any of its own. FindGoal weighs danger, mission and prey for the clumsy player, while the good
 * player only asks for the nearest coin. Armies found through FindNearest are alive, on the screen
 * and not the player's own; null means that nothing fits.
 */
namespace Marchwyn.Tests.Balance.Players;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.LiveMission;
using Marchwyn.Pickups;
using Marchwyn.SwarmLogic;
using static Marchwyn.LiveMission.LiveMissionType;

/// <summary>What a player sees on his screen, and what he makes of it.</summary>
internal static class Surroundings
{
    private const float NoticeDanger = 45,
        FleeShare = 0.6f,
        FleeDistance = 40;

    public static bool IsEnemyInView => FindNearest(static _ => true) is not null;

    private static SwarmGroupController Own => SwarmGroupController.Instance;

    /// <summary>Where a beginner wants to go; null if he sees nothing of interest.</summary>
    public static Vector3? FindGoal(RandomNumbers random)
    {
        var center = Own.GetGroupCenter();
        // In this state the nearest visible enemy is the goal, however strong, and fleeing isn't
        // considered.
        if (Own.GetCurrentSwarmState() == SwarmController.SwarmState.RangeAttack)
            return FindNearest(static _ => true)?.GetGroupCenter();
        var danger = FindNearest(static army => army.GetGroupStrength() > Own.GetGroupStrength());
        // Even with a stronger army in view he flees in only about 60 % of the calls; otherwise
        // the search goes on below.
        if (danger is not null && random.Value < FleeShare)
        {
            var away = center - danger.GetGroupCenter();
            // The goal lies 40 units from his own centre, directly away from the danger: with the
            // danger 30 units off, it is 70 from it. At 45 or more he ignores it.
            if (away.Length() < NoticeDanger)
                return center + Vector3.Normalize(away) * FleeDistance;
        }
        // The first goal that isn't null wins: the mission, then the nearest weaker army, then a
        // mercenary in view. An army of equal strength is neither danger nor prey.
        return FindMissionGoal()
            ?? FindNearest(static army => army.GetGroupStrength() < Own.GetGroupStrength())?.GetGroupCenter()
            ?? InView(Mercenary.GetNearest(center)?.Object.Position);
    }

    /// <summary>Coins can only be taken while they are on the screen.</summary>
    public static Vector3? FindNearestCoin() =>
        BattlefieldInfo
            .Instance.Coins.Where(static coin => coin.SphereCollider.IsEnabled)
            .MinBy(static coin => Vector3.Distance(coin.Object.Position, Own.GetGroupCenter()))
            ?.Object.Position;

    /// <summary>
    /// Null for other kinds of mission, or when the target is missing, which lets FindGoal try its
    /// next choice. The goat and the camp needn't be on the screen.
    /// </summary>
    private static Vector3? FindMissionGoal()
    {
        var center = Own.GetGroupCenter();
        var info = BattlefieldInfo.Instance;
        return LiveMissionController.Instance.GetCurrentLiveMissionType() switch
        {
            // marks and indicators lead to these
            GoldenGoat => SwarmsController
                .Instance.GetAllSwarmGroups()
                .Find(static army => army.IsGoldenGoat && army != Own)
                ?.GetGroupCenter(),
            CampRace => info.GetClosestMercenaryCamp(center, Own)?.Object.Position,
            GoldRush => FindNearestCoin(),
            _ => null,
        };
    }

    /// <summary>
    /// Distance is measured between group centres. MinBy returns null when no army passes the
    /// filter.
    /// </summary>
    private static SwarmGroupController? FindNearest(Predicate<SwarmGroupController> condition) =>
        SwarmsController
            .Instance.GetAllSwarmGroups()
            .Where(army =>
                army != Own && army.IsAlive() && condition(army) && Helpers.EventOnScreen(army.GetGroupCenter())
            )
            .MinBy(static army => Vector3.Distance(army.GetGroupCenter(), Own.GetGroupCenter()));

    private static Vector3? InView(Vector3? point) => point is { } place && Helpers.EventOnScreen(place) ? place : null;
}
