namespace Marchwyn.Environment;

/// <summary>Marks an object as a relict; it has no behaviour.</summary>
public sealed class Relict : Component;
