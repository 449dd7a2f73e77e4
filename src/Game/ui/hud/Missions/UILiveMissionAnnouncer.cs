namespace Marchwyn.UI;

/// <summary>Announces live missions and animates their reward flying to the points counter.</summary>
public sealed class UILiveMissionAnnouncer : Component
{
    public delegate void OnGamePointsFlyingAnimationCompleteHandler();

    public static event OnGamePointsFlyingAnimationCompleteHandler? OnGamePointsFlyingAnimationComplete;
}
