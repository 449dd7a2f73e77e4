namespace Marchwyn.UI;

/// <summary>The enabled landing places of flying rewards.</summary>
public static class UiTweenTargetController
{
    public static List<UiTweenTarget> TweenTargets { get; } = [];

    /// <summary>The position of the target that was enabled first; the origin when there is none.</summary>
    public static Vector3 GetTweenTargetPosition(UiTweenTarget.TweenTargetType tweenTargetType) =>
        TweenTargets.Find(target => target.CurrentTweenTargetType == tweenTargetType)?.Object.Position ?? Vector3.Zero;
}
