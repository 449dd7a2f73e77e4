namespace Marchwyn.SwarmLogic;

/// <summary>Only what the camera sees has soldiers, labels and a ring.</summary>
public sealed partial class SwarmController
{
    private const float AlphaOfHidden = 0.8f;

    private float currentAlpha = 1;

    /// <summary>The camera sees it.</summary>
    public bool IsVisible { get; private set; }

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
        SwarmUI.SetActive(AreLabelsWanted);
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
        if (IsHiddenInTrees)
            FadeAlphaOut(0);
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

    public void FadeAlphaIn(float alpha)
    {
        if (!SwarmUI.IsActive)
            return;
        currentAlpha = alpha;
        FadeBoids(0.75f, alpha);
        SwarmBottom.SetSwarmAlpha(float.Lerp(0.2f, 1, alpha));
        FadeLabels(0.8f, alpha);
        Object.Layer = Layer.Named("Swarm");
    }

    public void FadeAlphaOut(float alpha)
    {
        if (!SwarmUI.IsActive)
            return;
        currentAlpha = alpha;
        SwarmBottom.SetSwarmAlpha(float.Lerp(0.2f, 1, alpha));
        FadeBoids(AlphaOfHidden, alpha);
        FadeLabels(0.75f, alpha);
        Object.Layer = Layer.Named("TransparentSwarm");
    }

    public void SetAlphaValueOfSpriteRenderers(IReadOnlyList<Boid> theBoids, float minAlpha, float alpha)
    {
        for (int i = 0; i < theBoids.Count; i++)
        {
            if (theBoids[i].Exists())
                SetAlphaValueOfSpriteRenderer(theBoids[i].BoidSpriteRenderer, minAlpha, alpha);
        }
    }

    public void SetAlphaValueOfSpriteRenderer(SpriteRenderer? spriteRenderer, float minAlpha, float alpha)
    {
        if (spriteRenderer.Exists())
            spriteRenderer.Color = spriteRenderer.Color.WithAlpha(float.Lerp(minAlpha, 1, alpha));
    }

    /// <summary>Comes out of the trees.</summary>
    public void ShowSwarm()
    {
        if (SwarmUI.IsActive)
        {
            fade?.Stop();
            fade = Tweens.Number(currentAlpha, 1, FadeSeconds, FadeAlphaIn, this).Ease(Ease.OutQuint);
        }
        OnShowHideSwarm?.Invoke(this, false);
        if (ParentGroup.Exists())
            ParentGroup.CheckShowHideSwarmGroupHidden();
    }

    private void FadeBoids(float minAlpha, float alpha)
    {
        SetAlphaValueOfSpriteRenderers(boids, minAlpha, alpha);
        SetAlphaValueOfSpriteRenderers(specialBoids, minAlpha, alpha);
        if (HasHero && ParentGroup.Exists())
            SetAlphaValueOfSpriteRenderer(ParentGroup.GetHeroSpriteRenderer(), minAlpha, alpha);
    }

    /// <summary>The player always sees his own labels; others vanish with their swarm.</summary>
    private void FadeLabels(float minAlphaOfOwn, float alpha)
    {
        if (UiCanvasGroup is not null)
            UiCanvasGroup.Alpha = isControlSwarm && view.IsMine ? float.Lerp(minAlphaOfOwn, 1, alpha) : alpha;
    }
}
