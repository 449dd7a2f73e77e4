namespace Marchwyn.AI;

public sealed partial class AiVision
{
    private const int Levels = 10;

    private readonly float[] aiVisibilities = new float[Levels];
    private readonly AiVisionZones visualZones = new();

    /// <summary>How far an army of level 1 sees, and one of level 10.</summary>
    public Vector2 VisibilityRanges { get; set; } = new(60, 90);

    // where danger and alert lie, from the army's rim to the end of its sight
    public float DangerSize { get; set; } = 0.5f;
    public float AlertSize { get; set; } = 0.75f;

    public float GetVisibilityRange() => visualZones.VisibilityDistance;

    public float GetAlertDistance() => visualZones.AlertDistance;

    public float GetDangerDistance() => visualZones.DangerDistance;

    public float GetGroupRadius() => visualZones.SwarmRadius;

    public float GetAiVisualDistance(AiVisualDistance type) =>
        type switch
        {
            AiVisualDistance.Visibility => visualZones.VisibilityDistance,
            AiVisualDistance.Alert => visualZones.AlertDistance,
            AiVisualDistance.Danger => visualZones.DangerDistance,
            _ => 0,
        };

    public void UpdateAiVisibilityLut()
    {
        for (int level = 0; level < Levels; level++)
            aiVisibilities[level] = Helpers.FXLinear(level, 1, Levels, VisibilityRanges.X, VisibilityRanges.Y, false);
    }

    /// <summary>By the army's level now; beginners' opponents see as far as anybody can.</summary>
    public void UpdateAiVisionZones()
    {
        int level = mySwarmGroupController.OrNull()?.GetGroupStrength() ?? 0;
        bool isInTutorial = TutorialController.Instance.IsInTutorial;
        float sight = aiVisibilities[isInTutorial ? Levels - 1 : level];
        float radius = Balancing.Instance.SwarmRadius[level];
        visualZones.VisibilityDistance = sight;
        visualZones.SwarmRadius = radius;
        visualZones.AlertDistance = radius + (sight - radius) * AlertSize;
        visualZones.DangerDistance = radius + (sight - radius) * DangerSize;
    }
}
