/*
 * Connects the match to the rest of the game and counts what the local player achieves in it.
 * Enabled attaches the handlers for rooms, rounds, scenes, saves and players, and Disabled
 * detaches them. RestartGame runs when a room connection is prepared and resets the statistics, so
 * they hold one match at a time. In between, conquest events and the Register methods raise the
 * counters.
 */
namespace Marchwyn.Core;

using System.Globalization;
using Marchwyn.ConquerObject;

/// <summary>Controls a match from start to end and keeps the local player's match statistics.</summary>
public sealed partial class GameController : Component
{
    /// <summary>Exists() is false once it is destroyed.</summary>
    public static GameController Instance { get; private set; }

    public static Enums.LeaveGameLogEvent LeaveGameLogEvent { get; set; }

    /// <summary>
    /// The menus write numbers as in "1.234,50" in every language. This is the game's established format, so English
    /// players read "1,00 km" too.
    /// </summary>
    public static CultureInfo CultureInfo { get; } = CreateCulture();

    /// <summary>The winner of the round.</summary>
    public RoomPlayer? PlayerOfTheMatch { get; set; }

    /// <summary>The player has reached a level during this match.</summary>
    [PublicAPI]
    public bool HasLevelUp { get; set; }

    /// <summary>
    /// Counted from 1, the value RestartGame also restores.
    /// </summary>
    public int CurrentRank { get; set; } = 1;

    // the local player's match statistics
    public int Kills { get; private set; }
    public int Deaths { get; private set; }
    /// <summary>
    /// The four conquest counters are raised only in HandleOnObjectSuccessfulConquered, one for
    /// each counted object type.
    /// </summary>
    public int ConqueredCamps { get; private set; }
    public int ConqueredRunestone { get; private set; }
    public int ConqueredTreasures { get; private set; }
    public int ConqueredBuffs { get; private set; }

    /// <summary>
    /// The id that conquest and live mission events are compared with to recognise the local
    /// player.
    /// </summary>
    private static int LocalActor => Multiplayer.Client.LocalPlayer.Actor;

    public void RegisterKill() => Kills++;

    public void RegisterDeath() => Deaths++;

    public void SetPlayerRank(int rank) => CurrentRank = rank;

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        // Clears the old match before the new room is joined, and stops a cancel sequence that is
        // still waiting.
        NetworkController.OnPrepareToConnectToRoom += RestartGame;
        ConquerObject.OnObjectSuccessfulConquered += HandleOnObjectSuccessfulConquered;
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        // Tells a waiting cancel sequence that the next screen is there.
        MainUIController.OnSceneLoaded += HandleOnSceneLoaded;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        // Points still pending in a loaded save are booked here, without waiting for another match
        // to end.
        SaveController.OnSaveGameLoaded += BookLeaguePoints;
        ServerCommunicationController.OnPlayerRegistered += HandleOnPlayerRegistered;
        Level.OnLevelUp += HandleOnLevelUp;
        // Joining and leaving share a handler: both restart the check whether the room is old
        // enough to close.
        Multiplayer.Client.PlayerJoined += HandlePlayersChanged;
        Multiplayer.Client.PlayerLeft += HandlePlayersChanged;
        // If the local player becomes master, this handler finishes the round start or opening
        // time that the previous master left pending.
        Multiplayer.Client.MasterChanged += HandleMasterChanged;
    }

    /// <summary>
    /// Has to mirror Enabled exactly. A handler left attached would still react while the component
    /// is disabled and run twice once it is enabled again.
    /// </summary>
    protected override void Disabled()
    {
        NetworkController.OnPrepareToConnectToRoom -= RestartGame;
        ConquerObject.OnObjectSuccessfulConquered -= HandleOnObjectSuccessfulConquered;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        MainUIController.OnSceneLoaded -= HandleOnSceneLoaded;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        SaveController.OnSaveGameLoaded -= BookLeaguePoints;
        ServerCommunicationController.OnPlayerRegistered -= HandleOnPlayerRegistered;
        Level.OnLevelUp -= HandleOnLevelUp;
        Multiplayer.Client.PlayerJoined -= HandlePlayersChanged;
        Multiplayer.Client.PlayerLeft -= HandlePlayersChanged;
        Multiplayer.Client.MasterChanged -= HandleMasterChanged;
    }

    /// <summary>
    /// A round that ends normally is not a match being left, so the mark is taken back.
    /// </summary>
    private void HandleOnRoundFinished(RoomPlayer playerWhoWon) => GameCanceled = false;

    /// <summary>
    /// The |= keeps an earlier level-up of this match; one on another screen neither sets nor
    /// clears the flag.
    /// </summary>
    private void HandleOnLevelUp(int level) =>
        HasLevelUp |= MainUIController.Instance.CurrentGameScreen == GameScreen.Battle;

    private void HandleOnObjectSuccessfulConquered(
        int conquererId,
        ConquerObject.Type objectType,
        Vector3 origin,
        int objectId
    )
    {
        // Other players' conquests, and those outside battle and endless mode, do not count.
        if (conquererId != LocalActor || !GameState.Instance.IsBattleOrEndless)
            return;
        switch (objectType)
        {
            case ConquerObject.Type.MercenaryCamp:
                ConqueredCamps++;
                break;
            case ConquerObject.Type.RuneStone:
                ConqueredRunestone++;
                break;
            case ConquerObject.Type.Treasure:
                ConqueredTreasures++;
                break;
            case ConquerObject.Type.PowerUp:
                ConqueredBuffs++;
                break;
            // Types without a counter are only logged, so a new type needs its own case to appear
            // in the statistics.
            default:
                DebugController.Log(objectType + " not integrated to stats");
                break;
        }
    }

    private static CultureInfo CreateCulture()
    {
        // built by hand: the machine may have no culture data installed
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        // InvariantCulture is read-only and would throw here, so the separators are set on the
        // clone. Only plain numbers change: currency, percent and date formats keep the invariant
        // form.
        culture.NumberFormat.NumberGroupSeparator = ".";
        culture.NumberFormat.NumberDecimalSeparator = ",";
        return culture;
    }
}
