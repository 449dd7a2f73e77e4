namespace Marchwyn.UI;

/// <summary>Two clouds that once covered the way into a match; they stay away.</summary>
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
