namespace Marchwyn.ActiveSkills;

/// <summary>A terror goat's whirlwind, the circle that warns of its explosion, and the explosion.</summary>
public sealed class TerrorGoatFx : Component
{
    private const float WarningSeconds = 1.2f;

    private readonly PlacedFx explosionFx = new(FXPool.PoolType.TerrorGoatExplosionFx);
    private SceneObject? tornadoFx;

    public TerrorGoat Goat { get; set; }

    /// <summary>Has a radius of 1, and opens to the blast's radius shortly before the goat explodes by itself.</summary>
    public SceneObject Warning { get; set; }

    public void ShowTerrorGoatFx()
    {
        StopTornado();
        tornadoFx = FXPool.Instance.GetPooledObject(FXPool.PoolType.TerrorGoatFx);
        SetFx(tornadoFx, 1);
    }

    public void ShowTerrorGoatExplosionFx()
    {
        StopTornado();
        explosionFx.Play(Goat.GetPosition() + Vector3.UnitY, Balancing.Instance.HeroTerrorGoatBombRadius);
    }

    public void DestroyTerrorGoatExplosionFx() => explosionFx.Stop();

    /// <summary>Attaches a pooled effect to the goat, and starts it.</summary>
    public void SetFx(SceneObject? fxObject, float scaleFactor)
    {
        if (fxObject is null)
            return;
        fxObject.SetParent(Object);
        fxObject.LocalPosition = Vector3.UnitY;
        fxObject.LocalScale = new Vector3(scaleFactor);
        fxObject.SetActive(true);
    }

    public static void DestroyFx(SceneObject? fxObject) => FXPool.Instance.OrNull()?.FreePooledObject(fxObject);

    protected override void Frame()
    {
        float opening = Math.Clamp((WarningSeconds - Goat.SecondsLeft) * 4, 0, 1);
        Warning.LocalScale = new Vector3(opening * Balancing.Instance.HeroTerrorGoatBombRadius);
    }

    protected override void Disabled()
    {
        StopTornado();
        DestroyTerrorGoatExplosionFx();
    }

    private void StopTornado()
    {
        DestroyFx(tornadoFx);
        tornadoFx = null;
    }
}
