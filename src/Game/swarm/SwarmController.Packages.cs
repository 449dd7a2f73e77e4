namespace Marchwyn.SwarmLogic;

using static Marchwyn.Network.NetworkSwarmGroup;

/// <summary>Applies the swarm's entry of an army package.</summary>
public sealed partial class SwarmController
{
    /// <summary>For a swarm that is taken from the pool because the package lists it.</summary>
    public void InitPackage(SwarmPackage swarmPackage, Vector2 targetPoint, RequestType requestType)
    {
        SwarmAtTarget = swarmPackage.SwarmAtTarget;
        ApplyProtection(swarmPackage);
        ShieldStatesByte = swarmPackage.ShieldStateByte;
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
        // their set-up has put the boids on the field, where the army was created
        if (!IsVisible)
            SetParentingToBoids(false);
        ShowProtectionAura();
    }

    /// <summary>For a swarm that is active already.</summary>
    public void SetSwarmDataPackage(SwarmPackage swarmPackage, double timestamp, RequestType requestType)
    {
        ApplyProtection(swarmPackage);
        BoidCount = swarmPackage.BoidCount;
        ShieldStatesByte = swarmPackage.ShieldStateByte;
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
                    FadeInLabels();
                CheckVisibleBoidCount(false);
                break;
            case RequestType.StoppMovement or RequestType.Split or RequestType.RangeAttack:
                CheckVisibleBoidCount(false);
                break;
        }
    }

    /// <summary>Every client runs the timer, so a protection ends on time under any master.</summary>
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

    /// <summary>A joiner has missed the call that started the star or the hero's shield.</summary>
    private void ShowProtectionAura()
    {
        if (protection.State == SubSwarmState.PowerStar)
            SetPowerUpFx(PowerUp.PowerUpType.PowerStar, protection.SecondsLeft);
        else if (protection.IsProtectiveShield)
            SetHeroSkillFx(
                Enums.EffectType.ProtectiveShield,
                ParentGroup?.HeroSkillData?.Damage > 0,
                protection.SecondsLeft
            );
    }

    private void FadeInLabels()
    {
        ShowSwarmUI(true);
        Ui.Get<SetAlphaUI>()?.FadeInUI();
    }
}
