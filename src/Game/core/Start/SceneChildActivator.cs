namespace Marchwyn.Core;

/// <summary>Stands on the root of a screen's scene and names the part that is shown; the menus take it into their own tree.</summary>
public sealed class SceneChildActivator : Component
{
    public SceneObject ChildObject { get; set; }

    public SceneObject GetChildObject() => ChildObject;
}
