/*
 * Switches a swarm between its soldiers and a single golden goat, and freezes it at the end of the
 * round. SetGoldenGoat clears the special boids first in both directions, then lets BecomeGoat or
 * BecomeSoldiers rebuild what is drawn, and sets the swarm state last. The caller has to keep the
 * soldier count from before the change and hand it back.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    /// <summary>All soldiers turn into one golden goat, or come back from it.</summary>
    public void SetGoldenGoat(bool isGoldenGoat, int preGoatGroupBoidCount)
    {
        RemoveSpecialBoids();
        if (isGoldenGoat)
            BecomeGoat();
        else
            BecomeSoldiers(preGoatGroupBoidCount);
        currentSwarmState = isGoldenGoat ? SwarmState.GoldenGoat : SwarmState.Normal;
    }

    /// <summary>The round is over.</summary>
    public void SetSwarmToRoundFinished()
    {
        ShowSwarmUI(false);
        CanMoveSwarm = false;
    }

    private void BecomeGoat()
    {
        RemoveAllVisibleBoids();
        if (HasHero && ParentGroup.Exists())
            ParentGroup.SetGroupHero(false);
        AddSpecialBoid(BoidPool.PoolType.GoldenGoat, GetSwarmStrength());
        CurrentSubSwarmState = SubSwarmState.GoldenGoat;
        UpdateCompleteBoidList();
    }

    private void BecomeSoldiers(int soldiers)
    {
        // The count comes first, because the strength that picks the special boids depends on it.
        BoidCount = soldiers;
        CheckSpecialBoids(GetSwarmStrength());
        CurrentSubSwarmState = SubSwarmState.Normal;
        if (ParentGroup.Exists())
        {
            if (HasHero)
                ParentGroup.SetGroupHero(true);
            // A hidden swarm only marks its hero as present again; the hero is set up here just
            // for a visible one.
            if (HasHero && IsVisible && ParentGroup.GetHero() is { } hero)
                InitHero(hero);
            SetInvincible(ParentGroup.GetInvincibleTimeForRespawn());
            ParentGroup.SendStunnedSwarm(swarmID, groupID, HitByType.RangeAttack);
        }
        CheckVisibleBoidCount(true);
    }
}
