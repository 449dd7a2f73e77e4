namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private const float FadeSeconds = 0.75f;

    private Tween? fade;

    /// <summary>Begins anew with these values; swarms are never destroyed during a match.</summary>
    public void InitSwarm(UnitValues unitValues, SceneObject? target, bool isActive)
    {
        isInTutorial = TutorialController.Instance.IsInTutorial;
        isSwarmInSplitState = unitValues.SwarmState == SwarmState.Split;
        ForgetLastLife();
        Warp(Helpers.Vector2ToVector3(unitValues.SpawnPosition));
        ParentGroup = Object.Parent?.Get<SwarmGroupController>();
        boids = [];
        specialBoids = [];
        ShieldStates = ActiveSkillShield.ShieldStatesFromByte(unitValues.ShieldStatesByte);
        if (ParentGroup.Exists())
            SwarmBottom.SetBottomSprite(ParentGroup.GetActiveSkills());

        if (isSwarmInSplitState)
            TakeParkedBoids(unitValues.SwarmID);
        else
        {
            if (isActive)
                InitHeroAndBoids(unitValues.BoidCount);
            CancelCalls(nameof(ShowSwarmAfterHiddenInTrees));
            hideInThisTrees.Clear();
            IsHiddenInTrees = false;
        }
        UpdateCompleteBoidList();
        BoidCount = unitValues.BoidCount;
        var direction = Helpers.Vector2ToVector3(unitValues.SwarmDirection);
        if (isSwarmInSplitState)
        {
            CheckVisibleBoidCount(false);
            SetAnimationToBoids(SwarmAnimation.Move, direction);
        }
        else
            SetAnimationToBoids(SwarmAnimation.Idle, SwarmDirection);

        isControlSwarm = unitValues.PlayerType == 1;
        swarmTarget = target;
        ShowOwnersName();
        ScaleTo(1);
        ShowSwarmUI(true);
        ActivateSwarm(direction);
        TakeBounds();
        fade?.Stop();
        fade = Tweens.Number(0, 1, FadeSeconds, FadeAlphaIn, this).Ease(Ease.OutQuint);
        if (isActive)
            CheckSpecialBoids(GetSwarmStrength());
        EnableSync(true);
        SwarmCenterGo.SetActive(true);
    }

    public void ActivateSwarm(Vector3 direction)
    {
        SwarmDirection = direction;
        SetRotation();
        CanMoveSwarm = true;
        if (isControlSwarm && view.Owner is { IsLocal: true })
            OnSwarmIsSpawned?.Invoke();
        currentSwarmState = SwarmState.Normal;
        MoveBoidsIntoFormation();
        BecameInvisible();
        IsVisible = false;
        ArmSwords();
    }

    /// <summary>The swarm's own part of going back into the army's pool.</summary>
    public void DeactivateSwarm()
    {
        if (!this.Exists())
            return;
        fade?.Stop();
        IsVisible = false;
        if (Ui.Exists() && ParentGroup.Exists())
        {
            Ui.SetParent(ParentGroup.Object);
            Ui.SetActive(false);
        }
        DeactivateBoids();
        DeactivateSpecialBoids();
        completeBoidList.Clear();
        HasHero = false;
        SwarmFx.FreeAllFx();
        movement.CancelPendingOrder();
        StopRoutines();
        StayAwayFromThisSwarms.Clear();
        StayAwayFromThisTerrorGoats.Clear();
        OnSwarmDestroyed?.Invoke(swarmID, movement.Position);
    }

    /// <summary>Asks the army to take this swarm off the island.</summary>
    public void StopAndDeactivateSwarm(bool isSwarmMerge, HitByType hitByType)
    {
        if (this.Exists() && ParentGroup.Exists())
            ParentGroup.DeactivateSwarm(this, isSwarmMerge, hitByType, false);
    }

    public void SetActiveSkillSwordCollider(bool isActive, int stars) =>
        ActiveSkillSwordAttackCollider.SetActiveSkillSword(isActive, stars);

    /// <summary>It may have fallen at a run, in a burst or under a blow.</summary>
    private void ForgetLastLife()
    {
        movement.Reset(isAtTarget: !isSwarmInSplitState);
        currentSwarmState = SwarmState.Normal;
        CurrentSubSwarmState = SubSwarmState.Normal;
    }

    private void TakeBounds()
    {
        StayAwayFromThisObstacles.Clear();
        if (!EnvironmentController.Instance.Exists())
            return;
        movement.SetBounds(EnvironmentController.Instance.GetEnvironmentDimension());
        foreach (var thing in EnvironmentController.Instance.GetSceneObstacles())
        {
            if (thing.Exists() && thing.Get<Obstacle>() is { } obstacle)
                StayAwayFromThisObstacles.Add(obstacle);
        }
    }

    private void ArmSwords()
    {
        bool isArmed =
            ParentGroup.Exists()
            && !ParentGroup.IsGoldenGoat
            && LiveMissionController.Instance.Exists()
            && LiveMissionController.Instance.GetCurrentLiveMissionType() != LiveMissionType.ArrowFestival;
        if (!isArmed)
            return;
        foreach (var skill in ParentGroup!.GetActiveSkills()) // an armed swarm has an army
        {
            if (skill.GetActiveSkillData() is { SkillType: ActiveSkillType.Sword } sword)
                SetActiveSkillSwordCollider(true, sword.Stars);
        }
    }
}
