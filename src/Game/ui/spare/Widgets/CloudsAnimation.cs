namespace Marchwyn.UI;

/// <summary>Hides the two clouds of a match transition until something shows them.</summary>
public sealed class CloudsAnimation : Component
{
    public SceneObject? CloudLeft { get; set; }
    public SceneObject? CloudRight { get; set; }

    protected override void Created()
    {
        CloudLeft?.SetActive(false);
        CloudRight?.SetActive(false);
    }
}
