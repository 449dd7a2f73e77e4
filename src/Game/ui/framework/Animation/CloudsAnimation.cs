namespace Marchwyn.UI;

/// <summary>Deactivates the two cloud objects of the match transition.</summary>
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
