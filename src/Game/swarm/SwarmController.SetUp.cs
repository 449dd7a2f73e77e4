namespace Marchwyn.SwarmLogic;

/// <summary>Coming out of the army's pool and going back into it.</summary>
public sealed partial class SwarmController
{
    /// <summary>Sets the swarm up from a creation record; swarms are reused, never destroyed during a match.</summary>
    public void InitSwarm(UnitValues unitValues, SceneObject? target, bool isActive)
    {
        isInTutorial = TutorialController.Instance.IsInTutorial;
        isSwarmInSplitState = unitValues.SwarmState == SwarmState.Split;
        ResetState();
        Warp(Helpers.Vector2ToVector3(unitValues.SpawnPosition));
        ParentGroup = Object.Parent?.Get<SwarmGroupController>();
        boids.Reset();
        ShieldStatesByte = unitValues.ShieldStatesByte;
        if (ParentGroup.Exists())
            SwarmBottom.SetBottomSprite(ParentGroup.GetActiveSkills());
        SetUpBoids(unitValues, isActive);
        isControlSwarm = unitValues.PlayerType == UnitValues.HumanType;
        swarmTarget = target;
        UpdateNameLabel();
        ScaleTo(1);
        ShowSwarmUI(true);
        ActivateSwarm(Helpers.Vector2ToVector3(unitValues.SwarmDirection));
        ReadArena();
        fader.StartSpawnFade();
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
        fader.Stop();
        IsVisible = false;
        if (Ui.Exists() && ParentGroup.Exists())
        {
            Ui.SetParent(ParentGroup.Object);
            Ui.SetActive(false);
        }
        boids.DespawnAll();
        SwarmFx.FreeAllFx();
        movement.CancelPendingOrder();
        StopRoutines();
        StayAwayFromThisSwarms.Clear();
        StayAwayFromThisTerrorGoats.Clear();
        OnSwarmDestroyed?.Invoke(swarmID, movement.Position);
    }

    /// <summary>Asks the army to remove this swarm.</summary>
    public void StopAndDeactivateSwarm(bool isSwarmMerge, HitByType hitByType)
    {
        if (this.Exists() && ParentGroup.Exists())
            ParentGroup.DeactivateSwarm(this, isSwarmMerge, hitByType, false);
    }

    public void SetSwarmToRoundFinished()
    {
        ShowSwarmUI(false);
        CanMoveSwarm = false;
    }

    /// <summary>A pooled swarm may have died while walking, in a burst, slowed down or protected.</summary>
    private void ResetState()
    {
        movement.Reset(isAtTarget: !isSwarmInSplitState);
        currentSwarmState = SwarmState.Normal;
        CurrentSubSwarmState = SubSwarmState.Normal;
    }

    /// <summary>A swarm that comes from a split brings its boids along.</summary>
    private void SetUpBoids(UnitValues unitValues, bool isActive)
    {
        if (isSwarmInSplitState)
            boids.Soldiers.TakeParked(unitValues.SwarmID);
        else
        {
            if (isActive)
                InitHeroAndBoids(unitValues.BoidCount);
            CancelCalls(nameof(ShowSwarmAfterHiddenInTrees));
            treeCover.Clear();
            IsHiddenInTrees = false;
        }
        UpdateCompleteBoidList();
        BoidCount = unitValues.BoidCount;
        // at its authored size the ring of a swarm that was never seen would reach into the view
        SwarmBottom.SetSwarmBottomSprite(GetRadius());
        if (isSwarmInSplitState)
        {
            CheckVisibleBoidCount(false);
            SetAnimationToBoids(SwarmAnimation.Move, Helpers.Vector2ToVector3(unitValues.SwarmDirection));
        }
        else
            SetAnimationToBoids(SwarmAnimation.Idle, SwarmDirection);
    }

    private void ReadArena()
    {
        StayAwayFromThisObstacles.Clear();

        movement.SetBounds(EnvironmentController.Instance.GetEnvironmentDimension());
        foreach (var sceneObject in EnvironmentController.Instance.GetSceneObstacles())
        {
            if (sceneObject.Exists() && sceneObject.Get<Obstacle>() is { } obstacle)
                StayAwayFromThisObstacles.Add(obstacle);
        }
    }

    private void ArmSwords()
    {
        bool isArmed =
            ParentGroup.Exists() && !ParentGroup.IsGoldenGoat && !LiveMissionController.Instance.Rules.LendsRangeAttack;
        if (!isArmed)
            return;
        foreach (var skill in ParentGroup!.GetActiveSkills()) // an armed swarm has an army
        {
            if (skill.GetActiveSkillData() is { SkillType: ActiveSkillType.Sword } sword)
                SetActiveSkillSwordCollider(true, sword.Stars);
        }
    }
}
