namespace Marchwyn.UI;

/// <summary>Screens that are scenes of their own: takes their panel into the interface, and gives it back.</summary>
internal static class SceneScreen
{
    /// <summary>The panel of the loaded scene whose root has this tag, shown behind its new siblings; null when there is none.</summary>
    public static SceneObject? Attach(string tag, SceneObject parent)
    {
        if (Scenes.FindByTag(tag)?.Get<SceneChildActivator>()?.GetChildObject() is not { } panel)
            return null;
        panel.SetParent(parent, keepWorldPose: false);
        panel.MoveToBack();
        panel.LocalScale = Vector3.One;
        panel.SetActive(true);
        return panel;
    }

    /// <summary>Unloads the panel with its scene, which still shows it until the next frame.</summary>
    public static void Detach(SceneObject? panel, string sceneName)
    {
        if (!panel.Exists())
            return;
        if (World.Current.Scenes.Find(sceneName) is not { } scene)
        {
            panel.Destroy();
            return;
        }
        World.Current.Scenes.Move(panel, scene);
        Scenes.Unload(sceneName);
    }
}
