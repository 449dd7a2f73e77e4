/*
 * Adds soldiers to the swarm, where boidCount is its strength and boids holds the fewer or equal
 * number that are drawn. Both ways of adding work out the new strength within the limit, spawn
 * boids for it, and have the visible count checked at the end. AddBoids sets the strength itself
 * and updates the army; AddBoidsFromMercenary leaves the strength to the master and the points to
 * the owner.
 */
namespace Marchwyn.SwarmLogic;

using static Marchwyn.Core.LeaderboardController;

/// <summary>Soldiers who join.</summary>
public sealed partial class SwarmController
{
    /// <summary>As many of these as there is room for.</summary>
    public int GetTempBoidCountToAdd(int boidCountToAdd) =>
        Math.Min(boidCountToAdd, Balancing.Instance.MaxBoidAmount - boidCount);

    public void AddBoids(int boidCountToAdd, PointIncreaseSource increaseSource)
    {
        int newCount = boidCount + GetTempBoidCountToAdd(boidCountToAdd);
        // The shortfall is taken once, before spawning: if the new strength shows 20 boids and 15
        // are there, five are added, and none if enough stand already.
        for (int missing = GetVisibleBoidCountOfGivenBoidCount(newCount) - boids.Count; missing > 0; missing--)
        {
            var place = GetRandomBoidLocalPosition(newCount);
            AddVisibleBoid(movement.Position + place, place, withInitDelay: true, firstInit: false);
        }
        // Set before the army is updated, so that a package made from now on carries the new
        // strength.
        BoidCount = newCount;
        UpdateGroupAndCheckMission(boidCountToAdd, true, increaseSource);
        CheckVisibleBoidCount(false);
    }

    public void AddBoidsAfterHit(int boidsToAdd, HitByType hitByType)
    {
        PointIncreaseSource? source = hitByType switch
        {
            HitByType.RangeAttack => PointIncreaseSource.RangeAttack,
            HitByType.HeroRangeAttack => PointIncreaseSource.HeroRangeAttack,
            HitByType.Dragon => PointIncreaseSource.DragonAttack,
            _ => null,
        };
        // Other kinds of hit have no source and add nobody.
        if (source is { } known)
            AddBoids(boidsToAdd, known);
    }

    /// <summary>Soldiers from a camp, from the ground, or drawn by the magnet: they come running from where they were.</summary>
    public void AddBoidsFromMercenary(
        int boidCountToAdd,
        Vector3[] mercenaryPosition,
        bool getRandomPositionsFromMercenaryCampCenter,
        bool magnet
    )
    {
        int newCount = boidCount + GetTempBoidCountToAdd(boidCountToAdd);
        int missing = GetVisibleBoidCountOfGivenBoidCount(newCount) - boids.Count;
        // With 5 recruits and 3 boids missing from view, a camp or the magnet sends 3; with 8
        // missing, a camp sends 8 and the magnet 5. From the ground one comes per given position,
        // whatever is missing.
        int comers =
            getRandomPositionsFromMercenaryCampCenter ? missing
            : magnet ? Math.Min(boidCountToAdd, missing)
            : Math.Min(boidCountToAdd, mercenaryPosition.Length);
        for (int i = 0; i < comers; i++)
        {
            var place = GetRandomBoidLocalPosition(newCount);
            // A camp uses only the first position, as its centre, and the magnet uses none.
            var from =
                getRandomPositionsFromMercenaryCampCenter ? mercenaryPosition[0] + place
                : magnet ? movement.Position + PlaceInSight()
                : mercenaryPosition[i];
            AddVisibleBoid(from, place, withInitDelay: true, firstInit: false);
        }
        if (Multiplayer.Client.IsMaster)
            BookRecruits(newCount);
        // The group isn't updated here, as BookRecruits does that on the master.
        if (view.IsMine)
            UpdateGroupAndCheckMission(
                boidCountToAdd,
                false,
                getRandomPositionsFromMercenaryCampCenter
                    ? PointIncreaseSource.MercenaryCamp
                    : PointIncreaseSource.Mercenary
            );
        CheckVisibleBoidCount(false);
        OnSwarmPickedUpMercenaries?.Invoke(groupID, movement.Position);
    }

    /// <summary>Soldiers were added: books their points and tells the others.</summary>
    public void UpdateGroupAndCheckMission(int added, bool updateGroup, PointIncreaseSource source)
    {
        if (!ParentGroup.Exists())
            return;
        ParentGroup.UpdateSwarmScore(added, source);
        if (updateGroup)
            ParentGroup.UpdateGroup(NetworkSwarmGroup.RequestType.Update, Multiplayer.Client.IsMaster);
        // Damage and missions count only for a human player's swarm, on his own client.
        if (!view.IsMine || !isControlSwarm)
            return;
        if (source != PointIncreaseSource.Mercenary)
            SetSwarmDamage(added);
        MissionController.Instance.OrNull()?.CheckMission(MissionType.MapProp, MissionTarget.Soldier, added);
    }

    /// <summary>All are told at once, also within a level: the army's owner wants to see each soldier that he has found.</summary>
    private void BookRecruits(int newCount)
    {
        // During a tutorial, a swarm that no human controls keeps its old strength, though the
        // update still goes out.
        if (isControlSwarm || (!isInTutorial && !TutorialController.Instance.IsMissionTutorialActive()))
            BoidCount = newCount;
        ParentGroup.OrNull()?.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
    }

    private Vector3 PlaceInSight()
    {
        // Without eyes or a range the recruit starts from the swarm's middle.
        if (ParentGroup.OrNull()?.AiVision.OrNull() is not { } eyes)
            return Vector3.Zero;
        float far = eyes.GetVisibilityRange();
        return far > 0
            ? Helpers.Vector2ToVector3(Helpers.GetRandomPointInAnnulus(far, eyes.GetAlertDistance()) * far)
            : Vector3.Zero;
    }
}
