namespace Marchwyn.UI;

/// <summary>Moves the panel of a screen's own scene into the UI, and unloads it again.</summary>
internal static class SceneScreen
{
    /// <summary>Parents and shows the panel of the scene whose root has this tag; null when there is none.</summary>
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

    /// <summary>Unloads the panel with its scene. It stays visible until the next frame.</summary>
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
