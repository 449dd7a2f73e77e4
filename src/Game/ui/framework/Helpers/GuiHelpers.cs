namespace Marchwyn.UI;

public static class GuiHelpers
{
    private static readonly Vector3 FeedbackScale = new(0.05f, 0.05f, 1);

    /// <summary>Hangs a copy of a small template below an object, where the template itself lies.</summary>
    public static SceneObject AddFeedbackAtOwnPosition(SceneObject? parent, Template template) =>
        Add(parent, template, FeedbackScale);

    public static SceneObject AddFullscreenAtOwnPosition(SceneObject? parent, Template template) =>
        Add(parent, template, Vector3.One);

    public static string TrimPlayerName(string playerName, int maxLength) => Trim(playerName, maxLength, "...");

    public static string TrimString(string currentString, int maxLength) => Trim(currentString, maxLength, ".");

    /// <summary>On the object itself or on the nearest one above it.</summary>
    public static T? FindInParents<T>(SceneObject? thing)
        where T : Component => thing?.GetInParents<T>();

    private static string Trim(string text, int maxLength, string ending) =>
        text.Length <= maxLength ? text : text[..maxLength] + ending;

    private static SceneObject Add(SceneObject? parent, Template template, Vector3 scale)
    {
        var thing = template.Create();
        if (parent is null)
            return thing;
        thing.SetParent(parent, keepWorldPose: false);
        thing.LocalRotation = Quaternion.Identity;
        thing.LocalScale = scale;
        thing.Layer = parent.Layer;
        return thing;
    }
}
