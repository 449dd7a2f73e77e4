namespace Marchwyn.SwarmLogic;

/// <summary>Being on or off screen, the labels and the ring, and hiding in trees.</summary>
public sealed partial class SwarmController
{
    private const float LeaveCoverSeconds = 0.25f;

    /// <summary>A hidden swarm stays hidden a little longer than it takes to hide it, or it would flicker at the edge.</summary>
    private const float CoverMargin = 2;

    /// <summary>Up to this distance between their rims, two swarms touch.</summary>
    private const float TouchDistance = 3;

    private readonly TreeCover treeCover = new();
    private SwarmFader fader;

    /// <summary>It hides, but one of the two that touch is the local player, and they see each other.</summary>
    private bool isRevealed;

    /// <summary>The swarm is on screen; only then it has active boids, labels and a ring.</summary>
    public bool IsVisible { get; private set; }

    public bool IsHiddenInTrees { get; set; }

    /// <summary>Hidden in trees for the local player.</summary>
    public bool IsOutOfSight => IsHiddenInTrees && !isRevealed;

    private static bool AreLabelsAllowed => TutorialController.Instance.CurrentTutorialStep != TutorialSteps.IntroMatch;

    /// <summary>Follows what the camera sees.</summary>
    public void CheckVisible()
    {
        if (WholeSwarmCollider.IsVisible != IsVisible)
            ChangeVisible(!IsVisible);
    }

    public void ChangeVisible(bool isNowVisible)
    {
        if (isNowVisible)
            BecameVisible();
        else
            BecameInvisible();
        IsVisible = isNowVisible;
    }

    public void BecameVisible()
    {
        ScaleTo(1);
        IsVisible = true;
        SwarmUI.SetActive(AreLabelsAllowed);
        Warp(movement.Position);
        if (!SwarmAtTarget && CanMoveSwarm)
            Steering.Velocity = movement.WalkingVelocity;
        Ui.SetParent(Object);
        Ui.SetActive(true);
        Ui.LocalPosition = Vector3.Zero;
        SwarmBottom.SetSwarmBottomSprite(GetRadius());
        if (ParentGroup.Exists())
            ParentGroup.UpdateGroupSwarms();
        SwarmBottom.SetSwarmBottomRotation(SwarmCenterGo.LocalAngles);
        if (IsOutOfSight)
        {
            fader.Stop(); // it may still fade in from its spawn
            FadeAlphaOut(0);
        }
        else
            FadeAlphaIn(1);
        SetParentingToBoids(true);
        CheckVisibleBoidPositions();
    }

    public void BecameInvisible()
    {
        if (!Object.IsSelfActive)
            return;
        IsVisible = false;
        if (SwarmUI.Exists() && ParentGroup.Exists())
        {
            SwarmUI.SetActive(false);
            Ui.SetParent(ParentGroup.Object);
            Ui.SetActive(false);
        }
        SetParentingToBoids(false);
    }

    public void ScaleTo(float scaleTo) => Object.LocalScale = new Vector3(scaleTo);

    public void FadeAlphaIn(float alpha) => fader.ApplyFadeIn(alpha);

    public void FadeAlphaOut(float alpha) => fader.ApplyFadeOut(alpha);

    [PublicAPI]
    public void SetAlphaValueOfSpriteRenderers(IReadOnlyList<Boid> theBoids, float minAlpha, float alpha) =>
        SwarmFader.SetAlpha(theBoids, minAlpha, alpha);

    [PublicAPI]
    public void SetAlphaValueOfSpriteRenderer(SpriteRenderer? spriteRenderer, float minAlpha, float alpha) =>
        SwarmFader.SetAlpha(spriteRenderer, minAlpha, alpha);

    public void AddHideInThisTree(int treeId, HideSwarmInTree tree)
    {
        if (treeCover.Enter(treeId, tree.CoveredGround))
            OnSwarmBecameHiddenByTrees?.Invoke(groupID, movement.Position);
        tree.HideTree(IsLocalPlayersSwarm);
        CheckTreeCover();
    }

    public void RemoveHideInThisTree(int treeId, HideSwarmInTree tree)
    {
        treeCover.Leave(treeId);
        CheckTreeCover();
        tree.ShowTree(IsLocalPlayersSwarm);
    }

    public void ShowSwarmAfterHiddenInTrees()
    {
        if (!IsHiddenInTrees)
            return;
        IsHiddenInTrees = false;
        OnSwarmExitHiddenByTrees?.Invoke(view.OwnerActor, movement.Position);
        ShowSwarm();
    }

    /// <summary>Fades out into the trees.</summary>
    public void HideSwarm()
    {
        fader.StartFadeOut();
        OnShowHideSwarm?.Invoke(this, true);
        ParentGroup.OrNull()?.CheckShowHideSwarmGroupHidden();
    }

    /// <summary>Fades back in after hiding.</summary>
    public void ShowSwarm()
    {
        fader.StartFadeIn();
        OnShowHideSwarm?.Invoke(this, false);
        ParentGroup.OrNull()?.CheckShowHideSwarmGroupHidden();
    }

    public void ShowSwarmUI(bool showSwarmUI)
    {
        SwarmUI.SetActive(showSwarmUI && AreLabelsAllowed);
        if (showSwarmUI)
            Ui.LocalScale = Vector3.One;
    }

    public void HideSwarmUI(bool hide) => ShowSwarmUI(!hide);

    public void UpdateSwarmUI(int groupBoidCount, Color groupColor)
    {
        if (!SwarmUI.IsSelfActive && TutorialController.Instance.CurrentTutorialStep >= TutorialSteps.AfterIntro)
            return;
        Ui.LocalScale = Vector3.One;
        SwarmStrength.Object.SetActive(true);
        SwarmStrength.SetSwarmStrength(boidCount, boidCount, SwarmStrength.SwarmStrengthChangeType.None);
        SwarmBottom.Object.SetActive(true);
        SwarmBottom.SetSwarmBottomColor(groupColor);
        SwarmLabels.SetColor(groupColor, IsLocalPlayersSwarm);
    }

    public void UpdateBotNameLabel()
    {
        if (!ParentGroup.Exists())
            return;
        string name = ParentGroup.GetPlayerName();
        if (DebugController.Verbose && Balancing.Instance.ShowAiStrategyInEditor)
        {
            bool hasAiState = Multiplayer.Client.IsMaster && ParentGroup.AiVision.Exists();
            name += hasAiState ? $"\n[{ParentGroup.AiVision!.AiState}]" : "\n[Bot]"; // checked above
        }
        SwarmPlayerNameText.SetPlayerName(name);
    }

    [PublicAPI]
    public Quaternion GetSwarmBottomRotation() => GetCurrentRotation();

    /// <summary>Once a fixed step among trees, as a swarm may walk under the crowns of those that it touches.</summary>
    private void CheckTreeCover()
    {
        float margin = IsHiddenInTrees ? CoverMargin : 0;
        int level = GetSwarmStrength();
        // a beginner must not lose sight of anybody
        bool hides =
            !isInTutorial
            && level <= Balancing.Instance.MaxSwarmStrengthToHideInForest
            && treeCover.Hides(movement.Position, GetRadius() + margin, level);
        if (hides)
            CancelCalls(nameof(ShowSwarmAfterHiddenInTrees));
        if (hides == IsHiddenInTrees)
            return;
        if (hides)
        {
            IsHiddenInTrees = true;
            HideSwarm();
        }
        else if (!IsCallPending(nameof(ShowSwarmAfterHiddenInTrees)))
            CallLater(nameof(ShowSwarmAfterHiddenInTrees), LeaveCoverSeconds);
    }

    /// <summary>
    /// The local player sees every army that touches his own, and sees that his own is visible to it, even among trees.
    /// </summary>
    private void RevealToLocalPlayer()
    {
        bool isSeen = IsHiddenInTrees && AreLocalPlayerAndEnemyTouching();
        if (isSeen == isRevealed)
            return;
        isRevealed = isSeen;
        if (isSeen)
            fader.StartFadeIn();
        else if (IsHiddenInTrees)
            fader.StartFadeOut();
    }

    private bool AreLocalPlayerAndEnemyTouching()
    {
        float reach = GetRadius() + TouchDistance;
        foreach (var other in StayAwayFromThisSwarms)
        {
            if (
                other.Exists()
                && other.IsLocalPlayersSwarm != IsLocalPlayersSwarm
                && Helpers.In2dCircle(other.GetSwarmPosition(), movement.Position, reach + other.GetRadius())
            )
                return true;
        }
        return false;
    }

    /// <summary>The local player's swarm shows the live-mission marker in place of a name.</summary>
    private void UpdateNameLabel()
    {
        bool isTutorialArmy = TutorialController.Instance.IsInScriptedMatch;
        bool isOwn = isControlSwarm && !isTutorialArmy && view.IsMine;
        UiLiveMissionPlayer.Object.SetActive(isOwn);
        SwarmPlayerNameText.Object.SetActive(!isOwn);
        if (isControlSwarm && view.IsMine)
            SwarmBottom.HideMissionMarkers();
        if (!isControlSwarm)
            UpdateBotNameLabel();
        else if (isTutorialArmy)
            SwarmPlayerNameText.SetPlayerName(Helpers.GetLocalizedString("Tutorial.Army"));
        else if (!isOwn)
            SwarmPlayerNameText.SetPlayerName(view.Owner?.Nickname ?? "");
    }

    private void UpdateCountLabels(int level)
    {
        var limits = Balancing.Instance.MaxCollectableBoids;
        int lower = limits[Math.Max(level - 1, 0)];
        SwarmCounterText.SetCounterText(boidCount);
        SwarmBoidCount.SetBoidCount(boidCount - lower, limits[level] - lower);
    }
}
