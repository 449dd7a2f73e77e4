namespace Marchwyn.LiveMission;

/// <summary>An arrow on the ground beside the player's army that points at an enemy or a camp.</summary>
public sealed class MissionIndicator : Component
{
    /// <summary>From the army's edge, because its soldiers would cover the arrow.</summary>
    private const float Distance = 7;

    /// <summary>An arrow that points up stands above the army's label, not under it.</summary>
    private const float LabelRoom = 12;

    // a camp's arrow grows as the camp comes nearer
    private const float FarDistance = 250;
    private const float FarScale = 0.1f;
    private const float NearScale = 2;

    /// <summary>Nothing else shows where a distant goat is.</summary>
    private const float GoatScale = 1.6f;

    private Component? currentTarget;

    public SceneObject ArrowTransform { get; set; }

    /// <summary>Follows an army or a mercenary camp; null hides the arrow.</summary>
    public void InitTarget(Component? target)
    {
        currentTarget = target;
        Object.SetActive(target is not null);
    }

    [PublicAPI]
    public void StopFollow() => InitTarget(null);

    protected override void FixedStep()
    {
        var own = SwarmGroupController.Instance;
        var enemy = currentTarget as SwarmGroupController;
        if (!currentTarget.Exists() || !own.Exists() || !own.IsAlive() || enemy?.IsAlive() == false)
        {
            ArrowTransform.SetActive(false);
            return;
        }
        var swarm = own.GetSwarms()[0];
        var center = swarm.GetSwarmPosition();
        var way = ((enemy?.GetGroupCenter() ?? currentTarget.Object.Position) - center) with { Y = 0 };
        var direction = way.NormalizedOrZero();
        float radius = swarm.GetRadius() + Distance + LabelRoom * Math.Max(direction.Z, 0);
        Object.Position = (center + direction * radius) with { Y = 0 };
        if (!ArrowTransform.IsActive)
            Object.SkipInterpolation();
        ArrowTransform.SetActive(way.Length() > radius + Distance);
        Object.LocalAngles = new Vector3(90, 0, float.RadiansToDegrees(MathF.Atan2(way.Z, way.X)));
        ArrowTransform.LocalScale = new Vector3(
            enemy is null ? float.Lerp(NearScale, FarScale, Math.Min(way.Length() / FarDistance, 1))
            : enemy.IsGoldenGoat ? GoatScale
            : 1
        );
    }
}
