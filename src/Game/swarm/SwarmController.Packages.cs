namespace Marchwyn.SwarmLogic;

using static Marchwyn.Network.NetworkSwarmGroup;

/// <summary>Takes over what the master says about the swarm.</summary>
public sealed partial class SwarmController
{
    /// <summary>For a swarm that comes out of the pool because the package has it.</summary>
    public void InitPackage(SwarmPackage swarmPackage, Vector2 targetPoint, RequestType requestType)
    {
        SwarmAtTarget = swarmPackage.SwarmAtTarget;
        ApplyProtection(swarmPackage);
        ShieldStates = ActiveSkillShield.ShieldStatesFromByte(swarmPackage.ShieldStateByte);
        InitHeroAndBoids(swarmPackage.BoidCount);
        UpdateCompleteBoidList();
        SetRotation();
        if (SwarmAtTarget)
            StopSpeedUp();
        else
            MoveToPoint(Helpers.Vector2ToVector3(targetPoint));
        int missing = swarmPackage.BoidCount - boidCount;
        if (missing > 0)
            AddBoids(missing, LeaderboardController.PointIncreaseSource.Mercenary);
        else
            RemoveBoids(-missing);
        MoveBoidsIntoFormation();
    }

    /// <summary>For a swarm that is on the island already.</summary>
    public void SetSwarmDataPackage(SwarmPackage swarmPackage, double timestamp, RequestType requestType)
    {
        ApplyProtection(swarmPackage);
        BoidCount = swarmPackage.BoidCount;
        ShieldStates = ActiveSkillShield.ShieldStatesFromByte(swarmPackage.ShieldStateByte);
        MoveBoidsIntoFormation();
        switch (requestType)
        {
            case RequestType.Fight:
                CheckVisibleBoidCount(true);
                break;
            case RequestType.MoveToPoint:
                CheckVisibleBoidCount(false);
                SetRotation();
                break;
            case RequestType.Merge or RequestType.Update:
                if (IsVisible && (requestType == RequestType.Merge || CurrentSubSwarmState == SubSwarmState.Invincible))
                    ShowLabelsAnew();
                CheckVisibleBoidCount(false);
                break;
            case RequestType.StoppMovement or RequestType.Split or RequestType.RangeAttack:
                CheckVisibleBoidCount(false);
                break;
        }
    }

    /// <summary>Every client runs the timer, so a protection ends on time whoever is the master by then.</summary>
    private void ApplyProtection(SwarmPackage package)
    {
        var state = package.SubSwarmState;
        if (package.ProtectionSeconds > 0 && state is SubSwarmState.Invincible or SubSwarmState.PowerStar)
            SetSubState(
                state,
                package.ProtectionSeconds,
                package.IsProtectiveShield && state == SubSwarmState.Invincible
            );
        else
            CurrentSubSwarmState = state;
    }

    private void ShowLabelsAnew()
    {
        ShowSwarmUI(true);
        Ui.Get<SetAlphaUI>()?.FadeInUI();
    }
}
