namespace Marchwyn.SwarmLogic;

/// <summary>A swarm's three shields. Each absorbs one whole hit.</summary>
internal sealed class SwarmShields
{
    public const int MaxShields = 3;

    public bool[] States { get; set; } = new bool[MaxShields];

    public bool IsAnyActive => Array.IndexOf(States, true) >= 0;

    public static bool[] WithCount(int count) => [count > 0, count > 1, count > 2];

    /// <summary>Clears one shield, for -1 the first active one; false when there was none to find.</summary>
    public bool Remove(int shieldId)
    {
        int index = shieldId < 0 ? Array.IndexOf(States, true) : shieldId;
        if (index >= 0)
            States[index] = false;
        return index >= 0;
    }
}
