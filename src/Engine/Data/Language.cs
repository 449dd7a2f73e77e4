namespace Marchwyn.Engine.Data;

/// <summary>A supported language: its code, such as "en", and its English name.</summary>
public sealed record Language(string Code, string Name);
