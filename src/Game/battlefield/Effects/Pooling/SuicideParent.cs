namespace Marchwyn.Battlefield;

/// <summary>Destroys its object once that has no children left; it checks once a second.</summary>
public sealed class SuicideParent : Component
{
    private float timer;

    protected override void Frame()
    {
        timer += Time.Delta;
        if (timer <= 1)
            return;
        timer = 0;
        if (Object.ChildCount == 0)
            Object.Destroy();
    }
}
