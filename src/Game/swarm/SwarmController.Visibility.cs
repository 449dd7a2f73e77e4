namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private float currentAlpha = 1;

    /// <summary>The camera sees it.</summary>
    public bool IsVisible { get; private set; }

    public void ChangeVisible(bool isNowVisible)
    {
    }

    public void BecameVisible()
    {
    }

    public void BecameInvisible()
    {
    }

    public void ScaleTo(float scaleTo) => Object.LocalScale = new Vector3(scaleTo);

    public void FadeAlphaIn(float alpha)
    {
    }

    public void FadeAlphaOut(float alpha)
    {
    }

    public void SetAlphaValueOfSpriteRenderers(IReadOnlyList<Boid> theBoids, float minAlpha, float alpha)
    {
    }

    public void SetAlphaValueOfSpriteRenderer(SpriteRenderer? spriteRenderer, float minAlpha, float alpha)
    {
    }

    /// <summary>Comes out of the trees.</summary>
    public void ShowSwarm()
    {
    }
}
