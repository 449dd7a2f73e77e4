/*
 * Declares the event on which the mission markers re-evaluate who the goat is.
 */
namespace Marchwyn.LiveMission;

public sealed class LiveMissionGoldenGoat : LiveMission
{
    public delegate void OnPlayerBecomeGoldenGoatHandler(int playerId, int oldGoldenGoatId);

    public static event OnPlayerBecomeGoldenGoatHandler? OnPlayerBecomeGoldenGoat;
}
