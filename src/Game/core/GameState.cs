namespace Marchwyn.Core;

/// <summary>The player's backend identity and the current play mode.</summary>
public sealed partial class GameState : Component
{
    /// <summary>The backend id of a player who is not registered.</summary>
    public const string Unregistered = "-9999";

    private const int LastInvalidYear = 2014;

    public static GameState Instance { get; private set; }

    public PlayMode CurrentPlayMode { get; set; }

    /// <summary>The play modes in which kills, deaths and conquests are counted.</summary>
    public bool IsBattleOrEndless => CurrentPlayMode is PlayMode.Battle or PlayMode.Endless;

    /// <summary>The server time of the player's first contact with the server.</summary>
    public DateTime RegisteredAt { get; set; } = DateTime.MinValue;

    public bool HasRegistrationTime => RegisteredAt.Year > LastInvalidYear;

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
        if (isAvailable && !HasRegistrationTime)
            RegisteredAt = time;
    }

    private void HandleOnPrepareToConnectToRoom() =>
        CurrentPlayMode = Balancing.Instance.IsEndless ? PlayMode.Endless : PlayMode.Battle;
}
