/*
 * Feeds made-up league and match data into the game's real controllers and opens their screens on
 * key presses. Run boots the offline game, shows a league without a season result, and then polls
 * the keyboard once per frame. ShowMatchResult overwrites the mission results and opens the result
 * screen; ShowLeague builds the JSON of a server answer and has the league controller parse it,
 * with Group supplying each table of scores. The object is made persistent first, because booting
 * loads scenes.
 */
namespace Marchwyn.Playground;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.UI;

/// <summary>
/// The menus, with a sample league. Keys 1 to 4 show the result of a match in which the player won that many missions
/// less one; W, L and R end a season that is won, lost, or takes the player down, S starts one, and C opens the next
/// larger chest.
/// </summary>
public sealed class ResultsScene : Component
{
    /// <summary>
    /// Lies outside 1 to 10, the ids that Group gives to the other players, so it can't clash with
    /// them.
    /// </summary>
    private const int PlayerId = 1042;

    /// <summary>
    /// In order of rank: Group gives the first name the highest score, and ShowMatchResult takes
    /// its usernames from the front.
    /// </summary>
    private static readonly string[] Names =
    [
        "Astrid",
        "Yngve",
        "Turid",
        "Ragnhild",
        "Sturla",
        "Dagfinn",
        "Seawolf",
        "Rolf",
        "Hrefna",
        "Ulfar",
    ];

    protected override void Started()
    {
        Scenes.MakePersistent(Object);
        StartRoutine(Run());
    }

    private IEnumerator<Wait> Run()
    {
        yield return StartRoutine(OfflineRoom.StartGame());
        ShowLeague(ownRank: 6, result: null);
        var chests = ChestController.Instance.Chests;
        // The count outlives the single key press, so each C takes the next chest, and after the
        // last one it starts over with the first.
        for (int opened = 0; ; )
        {
            var input = World.Current.Input;
            // The key is one higher than the wins, so that no win at all has a key too: 1 stands
            // for 0 wins, 3 for 2.
            for (int wins = 0; wins <= LiveMissionController.MissionsPerMatch; wins++)
                if (input.WasKeyPressed($"{wins + 1}"))
                    ShowMatchResult(wins);
            if (input.WasKeyPressed("w"))
                ShowLeague(ownRank: 6, result: 1);
            else if (input.WasKeyPressed("l"))
                ShowLeague(ownRank: 6, result: 8);
            else if (input.WasKeyPressed("r"))
                ShowLeague(ownRank: 6, result: 10, stage: 2);
            else if (input.WasKeyPressed("s"))
                UICutSceneArena.PlayStart(LeagueDataController.Instance.CurrentPlayerStage);
            else if (input.WasKeyPressed("c"))
                ChestController.Instance.OpenChest(chests[opened++ % chests.Count]);
            yield return Wait.NextFrame;
        }
    }

    private static void ShowMatchResult(int wins)
    {
        LiveMissionType[] missions = [LiveMissionType.GoldRush, LiveMissionType.KillerKing, LiveMissionType.CampRace];
        // Relies on the controller returning its own list: clearing and refilling it in place is
        // what makes the result screen show these entries.
        var results = (List<LiveMissionResult>)LiveMissionController.Instance.GetLiveMissionResults();
        results.Clear();
        foreach (var (index, mission) in missions.Index())
        {
            // The wins come first: with 2 wins the player takes the first two missions and the bot
            // the third.
            bool isWon = index < wins;
            results.Add(
                new LiveMissionResult(index + 1)
                {
                    WinnerState = isWon ? LiveMissionResult.PlayerWon : LiveMissionResult.BotWon,
                    Username = Names[index],
                    LiveMissionType = mission,
                    LiveMission = Helpers.GetLocalizedString($"LiveMission.{mission}.Title"),
                    IsLocalWinner = isWon,
                    LeaguePoints = isWon ? 50 : 10,
                    UnlockedChest = index == 0,
                }
            );
        }
        // A win brings 50 points and a loss 10, so 2 wins of 3 add up to 110.
        GameController.Instance.LeaguePointsToAddToUser = (uint)results.Sum(static result => result.LeaguePoints);
        MainUIController.Instance.OpenScreen(GameScreen.MatchResult, GameScreen.MatchResultLiveMission, true);
    }

    private static void ShowLeague(int ownRank, int? result, int stage = 3)
    {
        // Set before the parsing, and equal to the id of the score entry at ownRank, which ties
        // that entry to the user.
        GameState.Instance.UserIdFromServer = $"{PlayerId}";
        // The finished season is given as played at stage 3, while the stage parameter is the one
        // the player is in now; passing 2 therefore means he stepped down. Places 1 to 3 advance,
        // so a result of 8 at stage 3 does neither.
        LeagueDataController.Instance.ParseLeagueData(
            new JSONObject
            {
                ["playerstage"] = stage,
                ["zones"] = new JSONObject { ["advance"] = 3, ["stepDown"] = 2 },
                ["chunk"] = Group(7, stage, ownRank, 3600),
                ["result"] = result is { } position
                    ? new JSONObject
                    {
                        ["advances"] = position <= 3,
                        ["stepsDown"] = stage < 3,
                        ["position"] = position,
                        ["finalChunk"] = Group(6, 3, position, 0),
                    }
                    : null,
            },
            fromServer: true
        );
    }

    /// <summary>
    /// With no seconds left the group counts as finished and ends now, as the final table of a
    /// season does.
    /// </summary>
    private static JSONObject Group(int id, int stage, int ownRank, int secondsLeft)
    {
        int now = Helpers.UnixTimestampFromDateTime(TimeController.GetServerOrLocalUtcTime());
        // Scores fall by 20 per rank, from 240 to 60. Own rank 6 puts the player's id on the sixth
        // name, with 140 points; the others have their rank as id.
        return new LeagueDataEntry(id)
        {
            LeagueID = $"1-{stage}",
            IsRunning = secondsLeft > 0,
            StartTime = now - 1,
            EndTime = now + secondsLeft,
            Scores =
            [
                .. Names.Select(
                    (name, index) =>
                        new ScoreEntry($"{(index + 1 == ownRank ? PlayerId : index + 1)}")
                        {
                            Username = name,
                            Score = 240 - 20 * index,
                        }
                ),
            ],
        }.Serialize(withZones: false);
    }
}
