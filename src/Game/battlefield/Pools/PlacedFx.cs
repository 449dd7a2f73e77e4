namespace Marchwyn.Battlefield;

/// <summary>A pooled effect at a world position. It ends by itself, but whoever played it can take it back early.</summary>
internal sealed class PlacedFx(FXPool.PoolType type)
{
    private SceneObject? effect;
    private Vector3 placedAt;

    /// <summary>Replaces the effect that is still shown.</summary>
    public void Play(Vector3 position, float scale = 1)
    {
        Stop();
        effect = FXPool.SpawnAt(type, position, scale: scale);
        placedAt = effect?.Position ?? default;
    }

    public void Stop()
    {
        // a copy that stands elsewhere has ended, and was handed to somebody else
        if (effect.Exists() && effect.Position == placedAt)
            FXPool.Release(effect);
        effect = null;
    }
}
