namespace Marchwyn.UI;

/// <summary>Tells of live missions, and lets their reward fly to the player's points.</summary>
public sealed class UILiveMissionAnnouncer : Component
{
    public delegate void OnGamePointsFlyingAnimationCompleteHandler();

    public static event OnGamePointsFlyingAnimationCompleteHandler? OnGamePointsFlyingAnimationComplete;
}
