namespace Marchwyn.Network;

/// <summary>The server that this game plays on: tuning file, clock and rooms come from one place.</summary>
public static class GameServer
{
    public static string Address => $"http://{Multiplayer.Settings.Host}:{Multiplayer.Settings.Port}";
}
