namespace Marchwyn.Engine.Runtime;

/// <summary>What a world needs to know from its host.</summary>
public sealed record WorldSettings
{
    /// <summary>The folder with scenes, templates, sprites …; null for a world without content.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>A second folder with scenes and templates, which may use everything in the first.</summary>
    public string? ExtraContentFolder { get; init; }

    /// <summary>The folder with the player's preferences; null keeps them in memory only.</summary>
    public string? PlayerFolder { get; init; }

    /// <summary>Where component classes are looked up, and whose static state is reset between worlds.</summary>
    public IReadOnlyList<System.Reflection.Assembly> GameAssemblies { get; init; } = [];

    /// <summary>The seed of the shared random generator; null = a new one each time.</summary>
    public int? Seed { get; init; }
}
