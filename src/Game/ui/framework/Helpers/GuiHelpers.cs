/*
 * Creates interface objects from templates and shortens strings for display. Both creating methods
 * share Add and differ only in scale; both trimming methods share Trim and differ only in suffix.
 */
namespace Marchwyn.UI;

public static class GuiHelpers
{
    private static readonly Vector3 FeedbackScale = new(0.05f, 0.05f, 1);

    /// <summary>Instantiates a template under the parent, at the template's local position and a small scale.</summary>
    [PublicAPI]
    public static SceneObject AddFeedbackAtOwnPosition(SceneObject? parent, Template template) =>
        Add(parent, template, FeedbackScale);

    [PublicAPI]
    public static SceneObject AddFullscreenAtOwnPosition(SceneObject? parent, Template template) =>
        Add(parent, template, Vector3.One);

    public static string TrimPlayerName(string playerName, int maxLength) => Trim(playerName, maxLength, "...");

    [PublicAPI]
    public static string TrimString(string currentString, int maxLength) => Trim(currentString, maxLength, ".");

    /// <summary>The component on the object or on its nearest ancestor.</summary>
    [PublicAPI]
    public static T? FindInParents<T>(SceneObject? sceneObject)
        where T : Component => sceneObject?.GetInParents<T>();

    /// <summary>
    /// The limit counts only the kept characters, and the suffix comes on top: "Barbarossa" cut to
    /// 4 with "..." becomes "Barb...", 7 characters long.
    /// </summary>
    private static string Trim(string text, int maxLength, string suffix) =>
        text.Length <= maxLength ? text : text[..maxLength] + suffix;

    private static SceneObject Add(SceneObject? parent, Template template, Vector3 scale)
    {
        var sceneObject = template.Create();
        // Without a parent the object keeps the template's own rotation, scale and layer, and the
        // scale argument is ignored.
        if (parent is null)
            return sceneObject;
        // Keeping the local pose instead of the world pose preserves the template's position
        // relative to the new parent.
        sceneObject.SetParent(parent, keepWorldPose: false);
        sceneObject.LocalRotation = Quaternion.Identity;
        sceneObject.LocalScale = scale;
        sceneObject.Layer = parent.Layer;
        return sceneObject;
    }
}
