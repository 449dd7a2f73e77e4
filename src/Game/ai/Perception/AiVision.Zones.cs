namespace Marchwyn.AI;

public sealed partial class AiVision
{
    private readonly float[] aiVisibilities = new float[Balancing.SwarmLevelCount];
    private readonly AiVisionZones visualZones = new();

    /// <summary>The sight range at level 1 and at level 10.</summary>
    public Vector2 VisibilityRanges { get; set; } = new(60, 90);

    // the danger and alert distances, as fractions of the span from the army's edge to its sight range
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
        for (int level = 0; level < Balancing.SwarmLevelCount; level++)
            aiVisibilities[level] = Helpers.FXLinear(
                level,
                1,
                Balancing.SwarmLevelCount,
                VisibilityRanges.X,
                VisibilityRanges.Y,
                false
            );
    }

    /// <summary>Recomputes the zones for the army's level. Tutorial bots get the maximum sight range.</summary>
    public void UpdateAiVisionZones()
    {
        int level = mySwarmGroupController.OrNull()?.GetGroupStrength() ?? 0;
        bool isInTutorial = TutorialController.Instance.IsInTutorial;
        float sight = aiVisibilities[isInTutorial ? Balancing.SwarmLevelCount - 1 : level];
        float radius = Balancing.Instance.SwarmRadius[level];
        visualZones.VisibilityDistance = sight;
        visualZones.SwarmRadius = radius;
        visualZones.AlertDistance = radius + (sight - radius) * AlertSize;
        visualZones.DangerDistance = radius + (sight - radius) * DangerSize;
    }
}
