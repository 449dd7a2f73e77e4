namespace Marchwyn.Environment;

/// <summary>Marks an object as a camp fire; it has no behaviour.</summary>
public sealed class CampFire : Component;
