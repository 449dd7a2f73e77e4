namespace Marchwyn.Core;

/// <summary>Who this player is to the outside, and how the current match is played.</summary>
public sealed partial class GameState : Component
{
    /// <summary>The backend's id of a player whom it doesn't know.</summary>
    public const string Unregistered = "-9999";

    private const int YearBeforeTheGame = 2014;

    public static GameState Instance { get; private set; }

    public PlayMode CurrentPlayMode { get; set; }

    /// <summary>The first day on which this player saw the server.</summary>
    public DateTime RegisteredAt { get; set; } = DateTime.MinValue;

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        TimeController.OnServerTimeAvailable += HandleOnServerTimeAvailable;
        NetworkController.OnPrepareToConnectToRoom += HandleOnPrepareToConnectToRoom;
    }

    protected override void Disabled()
    {
        TimeController.OnServerTimeAvailable -= HandleOnServerTimeAvailable;
        NetworkController.OnPrepareToConnectToRoom -= HandleOnPrepareToConnectToRoom;
    }

    private void HandleOnServerTimeAvailable(bool isAvailable, DateTime time)
    {
        if (isAvailable && RegisteredAt.Year <= YearBeforeTheGame)
            RegisteredAt = time;
    }

    private void HandleOnPrepareToConnectToRoom() =>
        CurrentPlayMode = Balancing.Instance.IsEndless ? PlayMode.Endless : PlayMode.Battle;
}
