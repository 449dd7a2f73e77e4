namespace Marchwyn.Engine.Objects;

/// <summary>
/// The base of objects, components and scenes, which can be destroyed while references to them remain.
/// </summary>
public abstract class Destroyable
{
    internal bool IsDestroyed { get; set; }
}
