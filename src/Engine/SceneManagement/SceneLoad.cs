namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Routines;

/// <summary>
/// A scene on its way into the game. Progress stops at 0.9 until the activation is allowed. Levels come in the order in
/// which they were asked for, one a frame, so that the last one stays.
/// </summary>
public sealed class SceneLoad : IFinishes
{
    internal const float ReadyProgress = 0.9f;

    internal SceneLoad(string name, bool isLevel)
    {
        Name = name;
        IsLevel = isLevel;
    }

    public string Name { get; }
    public float Progress { get; internal set; }
    public bool IsDone { get; internal set; }

    /// <summary>Why the load failed; null as long as it hasn't.</summary>
    public string? Error { get; internal set; }

    /// <summary>False holds the finished scene back.</summary>
    public bool MayActivate { get; set; } = true;

    /// <summary>The scene, as soon as its objects appear.</summary>
    public Scene? Scene { get; internal set; }

    internal bool IsLevel { get; }
    internal SceneBuild? Build { get; set; }

    internal void Fail(string why)
    {
        Error = why;
        IsDone = true;
        Build?.Drop();
    }
}
