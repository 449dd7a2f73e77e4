namespace Marchwyn.ActiveSkills;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>
/// While the player aims, shows under the pointer the area that a tap would strike, in another colour where it would hit
/// his own army.
/// </summary>
public sealed class AimMarker : Component
{
    private static readonly Layers Ground = Layers.Of("Ground");

    /// <summary>Authored for a radius of 1.</summary>
    public SceneObject Marker { get; set; }
    public SpriteRenderer Reticle { get; set; }
    public Color Color { get; set; }
    public Color OwnArmyColor { get; set; }

    protected override void LateFrame()
    {
        float radius = GetRadius();
        var hit = radius > 0 ? Contacts.Pick(World.Current.Input.Pointer, Ground) : null;
        Marker.SetActive(hit is not null);
        if (hit is not { } ground)
            return;
        Marker.Position = ground.Point;
        Marker.LocalScale = new Vector3(radius);
        Reticle.Color = SwarmGroupController.Instance.IsNear(ground.Point, radius) ? OwnArmyColor : Color;
    }

    /// <summary>0 unless the player aims.</summary>
    private static float GetRadius()
    {
        if (SwarmGroupController.Instance.OrNull() is not { } army || !army.IsAlive())
            return 0;
        return army.GetCurrentSwarmState() switch
        {
            SwarmState.RangeAttack => ActiveSkillRangeAttack.GetImpactRadius(army.GetGroupStrength()),
            SwarmState.HeroRangeAttack when army.HeroSkillData is { } record =>
                ActiveHeroSkillLightningStrike.GetStrikeRadius(record),
            _ => 0,
        };
    }
}
