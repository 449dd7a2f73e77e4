namespace Marchwyn.ActiveSkills;

/// <summary>A bomb that an army has dropped.</summary>
public sealed class BombImpactZone : Component
{
    public delegate void OnBombExplodedHandler(int ownerId, Vector3 origin);

    public static event OnBombExplodedHandler? OnBombExploded;

    /// <summary>An attack of this army sets the bomb off at once.</summary>
    public void TriggerRemotely(int armyId) { }
}
