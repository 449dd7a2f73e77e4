namespace Marchwyn.ActiveSkills;

/// <summary>A terror goat's whirlwind, the circle that warns of its explosion, and the explosion.</summary>
public sealed class TerrorGoatFx : Component
{
    private const float WarningSeconds = 1.2f;

    private SceneObject? tornadoFx;

    public TerrorGoat Goat { get; set; }

    /// <summary>Has a radius of 1, and opens to the blast's radius shortly before the goat explodes by itself.</summary>
    public SceneObject Warning { get; set; }

    public void ShowTerrorGoatFx()
    {
        DestroyFx();
        tornadoFx = FXPool.Instance.GetPooledObject(FXPool.PoolType.TerrorGoatFx);
        if (tornadoFx is null)
            return;
        tornadoFx.SetParent(Object);
        tornadoFx.LocalPosition = Vector3.UnitY;
        tornadoFx.LocalScale = Vector3.One;
        tornadoFx.SetActive(true);
    }

    /// <summary>The explosion returns to the pool by itself.</summary>
    public void ShowTerrorGoatExplosionFx()
    {
        DestroyFx();
        FXPool.SpawnAt(
            FXPool.PoolType.TerrorGoatExplosionFx,
            Goat.GetPosition() + Vector3.UnitY,
            scale: Balancing.Instance.HeroTerrorGoatBombRadius
        );
    }

    protected override void Frame()
    {
        float opening = Math.Clamp((WarningSeconds - Goat.SecondsLeft) * 4, 0, 1);
        Warning.LocalScale = new Vector3(opening * Balancing.Instance.HeroTerrorGoatBombRadius);
    }

    protected override void Disabled() => DestroyFx();

    private void DestroyFx()
    {
        FXPool.Instance.OrNull()?.FreePooledObject(tornadoFx);
        tornadoFx = null;
    }
}
