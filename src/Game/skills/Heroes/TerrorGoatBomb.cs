/*
 * Declares a static event that carries an owner's id and a position; subscribers need no instance
 * of the component.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>The explosion of a terror goat.</summary>
public sealed class TerrorGoatBomb : Component
{
    public delegate void OnTerrorGoatBombExplosionStartedHandler(int ownerId, Vector3 explosionPosition);

    public static event OnTerrorGoatBombExplosionStartedHandler? OnTerrorGoatBombExplosionStarted;
}
