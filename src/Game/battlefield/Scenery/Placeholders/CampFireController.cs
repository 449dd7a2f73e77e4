namespace Marchwyn.Environment;

/// <summary>Marks an object as the holder of an arena's camp fires; it has no behaviour.</summary>
public sealed class CampFireController : Component;
