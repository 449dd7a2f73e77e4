namespace Marchwyn.Battlefield;

/// <summary>The pool of the battlefield's effects, filled at the start.</summary>
public sealed partial class FXPool : Component
{
    private readonly Dictionary<PoolType, List<SceneObject>> pool = [];

    public static FXPool Instance { get; private set; }

    /// <summary>The pool's configuration; at most one entry per type.</summary>
    public List<PooledFX> Fxs { get; set; } = [];

    /// <summary>Takes an effect from the pool and activates it.</summary>
    public static SceneObject? Spawn(PoolType type)
    {
        var effect = Instance.GetPooledObject(type);
        effect?.SetActive(true);
        return effect;
    }

    /// <summary>Plays an effect that returns to the pool by itself.</summary>
    public static SceneObject? SpawnAt(PoolType type, Vector3 position, Quaternion? rotation = null, float scale = 1)
    {
        if (Instance.GetPooledObject(type) is not { } effect)
            return null;
        effect.Position = position;
        effect.Rotation = rotation ?? Quaternion.Identity;
        effect.LocalScale = new Vector3(scale);
        effect.SetActive(true);
        return effect;
    }

    /// <summary>Hands an effect back; in a scene without a pool it is only deactivated.</summary>
    public static void Release(SceneObject effect)
    {
        if (Instance.Exists())
            Instance.FreePooledObject(effect);
        else
            effect.SetActive(false);
    }

    /// <summary>
    /// A free effect, still inactive. The caller activates it before asking for another one of its type.
    /// </summary>
    public SceneObject? GetPooledObject(PoolType poolType)
    {
        if (!pool.TryGetValue(poolType, out var copies))
        {
            // the pool is still being filled during the first second
            if (GetDefaultPoolObject(poolType) is null)
                DebugController.LogWarning($"No Pool for Type: '{poolType}'!");
            return null;
        }
        copies.RemoveAll(static copy => !copy.Exists());
        if (copies.Find(static copy => !copy.IsActive && !copy.IsSelfActive) is { } free)
            return free;
        if (GetDefaultPoolObject(poolType) is not { WillGrow: true } entry)
            return null;
        var created = Instantiate(entry);
        copies.Add(created);
        return created;
    }

    public void FreePooledObject(SceneObject? effect)
    {
        if (!effect.Exists() || !Instance.Exists())
            return;
        effect.SetParent(Object);
        effect.SetActive(false);
    }

    protected override void Created() => Instance = this;

    protected override void Started() => StartRoutine(Fill());

    /// <summary>Fills one type per frame; lower quality settings get fewer copies.</summary>
    private IEnumerator<Wait> Fill()
    {
        yield return Wait.NextFrame;
        foreach (var entry in Fxs)
        {
            float qualityFactor = OptionController.Instance.CurrentQuality switch
            {
                Enums.Quality.Low => 0.25f,
                Enums.Quality.Medium => 0.5f,
                _ => 1,
            };
            int amount = (int)MathF.Ceiling(qualityFactor * entry.PoolCount);
            pool[entry.PoolType] = [.. Enumerable.Range(0, amount).Select(_ => Instantiate(entry))];
            yield return Wait.NextFrame;
        }
    }

    private PooledFX? GetDefaultPoolObject(PoolType poolType)
    {
        foreach (var entry in Fxs)
        {
            if (entry.PoolType == poolType)
                return entry;
        }
        return null;
    }

    private SceneObject Instantiate(PooledFX entry) =>
        (entry.FxTemplate ?? Templates.GetRequired(entry.PoolType.ToString())).Create(
            parent: Object,
            beforeActivation: copy =>
            {
                copy.SetActive(false);
                if (entry.AutoRelease)
                    copy.Add<FXRepool>();
            }
        );
}
