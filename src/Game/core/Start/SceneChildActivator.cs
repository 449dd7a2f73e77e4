namespace Marchwyn.Core;

/// <summary>Marks the child of a screen's scene that the menus reparent into their own hierarchy.</summary>
public sealed class SceneChildActivator : Component
{
    public SceneObject ChildObject { get; set; }

    public SceneObject GetChildObject() => ChildObject;
}
