namespace Marchwyn.Battlefield;

/// <summary>The effects of the battlefield: made at the start, lent, and used again.</summary>
public sealed partial class FXPool : Component
{
    private readonly Dictionary<PoolType, List<SceneObject>> pool = [];

    public static FXPool Instance { get; private set; }

    /// <summary>What there is of each kind; a kind has one entry at most.</summary>
    public List<PooledFX> Fxs { get; set; } = [];

    /// <summary>Takes an effect from the pool and activates it.</summary>
    public static SceneObject? Spawn(PoolType type)
    {
        var effect = Instance.OrNull()?.GetPooledObject(type);
        effect?.SetActive(true);
        return effect;
    }

    /// <summary>
    /// A free effect, still inactive: who gets it places and activates it, before asking for another one of its kind.
    /// </summary>
    public SceneObject? GetPooledObject(PoolType poolType)
    {
        if (!pool.TryGetValue(poolType, out var copies))
        {
            // in the first second some are still being made
            if (!Fxs.Exists(fx => fx.PoolType == poolType))
                DebugController.LogWarning($"No Pool for Type: '{poolType}'!");
            return null;
        }
        copies.RemoveAll(static copy => !copy.Exists());
        if (copies.Find(static copy => !copy.IsActive && !copy.IsSelfActive) is { } free)
            return free;
        if (Fxs.Find(fx => fx.PoolType == poolType) is not { WillGrow: true } entry)
            return null;
        var more = Make(entry);
        copies.Add(more);
        return more;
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

    /// <summary>One kind a frame; weaker machines get fewer copies.</summary>
    private IEnumerator<Wait> Fill()
    {
        yield return Wait.NextFrame;
        foreach (var entry in Fxs)
        {
            float share = OptionController.Instance.CurrentQuality switch
            {
                Enums.Quality.Low => 0.25f,
                Enums.Quality.Medium => 0.5f,
                _ => 1,
            };
            int amount = (int)MathF.Ceiling(share * entry.PoolCount);
            pool[entry.PoolType] = [.. Enumerable.Range(0, amount).Select(_ => Make(entry))];
            yield return Wait.NextFrame;
        }
    }

    private SceneObject Make(PooledFX entry) =>
        (entry.FxTemplate ?? Templates.Need(entry.PoolType.ToString())).Create(
            parent: Object,
            prepare: copy =>
            {
                copy.SetActive(false);
                if (entry.ReturnsItself)
                    copy.Add<FXRepool>();
            }
        );
}
