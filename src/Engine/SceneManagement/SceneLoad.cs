namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Routines;

/// <summary>
/// A scene load in progress. Progress stops at 0.9 until activation is allowed. Levels activate in request order, one
/// per frame, so the last one requested stays.
/// </summary>
public sealed class SceneLoad : IWaitable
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

    /// <summary>The error message if the load failed; otherwise null.</summary>
    public string? Error { get; internal set; }

    /// <summary>False delays the activation of the loaded scene.</summary>
    public bool CanActivate { get; set; } = true;

    /// <summary>The scene, from its activation on.</summary>
    public Scene? Scene { get; internal set; }

    internal bool IsLevel { get; }
    internal SceneBuilder? Builder { get; set; }

    internal void Fail(string error)
    {
        Error = error;
        IsDone = true;
        Builder?.Discard();
    }
}
