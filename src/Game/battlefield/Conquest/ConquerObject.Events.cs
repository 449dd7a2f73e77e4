namespace Marchwyn.ConquerObject;

/// <summary>What all clients are told.</summary>
public partial class ConquerObject
{
    public delegate void OnConquerAreaEnteredHandler(int conquererId, Type objectType, Vector3 origin);

    /// <summary>A swarm came near enough to conquer it.</summary>
    public static event OnConquerAreaEnteredHandler? OnConquerAreaEntered;

    public delegate void OnObjectSuccessfulConqueredHandler(
        int conquererId,
        Type objectType,
        Vector3 origin,
        int objectId
    );

    /// <summary>Somebody has conquered it.</summary>
    public static event OnObjectSuccessfulConqueredHandler? OnObjectSuccessfulConquered;
}
