namespace Marchwyn.UI;

/// <summary>Shows indicators at the screen's edge for off-screen targets.</summary>
public sealed partial class SwarmIndicatorController : Component
{
    public static SwarmIndicatorController Instance { get; private set; }

    /// <summary>Seconds between two reports of an army.</summary>
    public float UpdateInterval { get; set; } = 0.5f;

    public void NewSwarmIndicatorPositionReported(
        int groupId,
        IndicatorType indicatorType,
        Vector3 worldPosition,
        int boidCount,
        bool isHiddenInTrees,
        int groupStrength
    ) { }

    private bool isShowLastManStandingIndicator;

    public void ShowAllIndicators(bool showAllIndicators) => isShowLastManStandingIndicator = showAllIndicators;

    public bool IsTrulyHiddenInTrees(bool isHiddenInTrees) => isHiddenInTrees && !isShowLastManStandingIndicator;

    public void DisableSwarmInidicator(int groupId) { }

    public void RemoveSwarmInidicator(int groupId) { }

    public bool IsWithingCameraBounds(Vector3 worldPosition) =>
        Camera.Main is { } camera && camera.ToViewport(worldPosition) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };

    protected override void Created() => Instance = this;
}
