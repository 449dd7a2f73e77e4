namespace Marchwyn.ActiveSkills;

/// <summary>A goat that runs through enemy armies until it explodes.</summary>
public sealed class TerrorGoat : Component
{
    public delegate void OnTerrorGoatStateChangedHandler(TerrorGoat terrorGoat, int groupId, bool isActive);

    /// <summary>Raised only on the client that owns the goat.</summary>
    public static event OnTerrorGoatStateChangedHandler? OnTerrorGoatStateChanged;

    public int GroupId { get; set; }
    public bool IsTerrorGoatActive { get; private set; }

    public Vector3 GetPosition() => Object.Position;

    public Vector3 GetDirection() => Vector3.UnitX;

    /// <summary>Removes the goat without an explosion.</summary>
    public void Deactivate() => IsTerrorGoatActive = false;

    public void ForceExplosion() { }
}
