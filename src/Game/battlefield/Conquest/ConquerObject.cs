namespace Marchwyn.ConquerObject;

/// <summary>Something on the island that an army conquers by standing on it.</summary>
public partial class ConquerObject : Component
{
    public delegate void OnObjectSuccessfulConqueredHandler(int conquererId, Type objectType, Vector3 origin, int objectId);

    /// <summary>Somebody has conquered it, told on every client.</summary>
    public static event OnObjectSuccessfulConqueredHandler? OnObjectSuccessfulConquered;
}
