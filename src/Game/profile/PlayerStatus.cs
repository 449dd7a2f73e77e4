/*
 * Presence of a player; Offline comes first, making it the default.
 */
namespace Marchwyn.Profile;

public enum PlayerStatus
{
    Offline,
    Online,
    Playing,
}
