namespace Marchwyn.UI;

/// <summary>Shows an object only during the scripted tutorial.</summary>
public sealed class ShowInTutorial : Component
{
    public SceneObject Target { get; set; }

    protected override void Enabled() => Target.SetActive(TutorialController.Instance.IsInTutorial);
}
