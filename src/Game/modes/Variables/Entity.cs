namespace Marchwyn.Modes;

/// <summary>A shared asset without data: only its identity counts.</summary>
[ContentFolder("variables")]
public sealed class Entity;
