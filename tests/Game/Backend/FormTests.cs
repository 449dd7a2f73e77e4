namespace Marchwyn.Tests.Game.Backend;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Profile;
using Marchwyn.UI;
using Xunit;
using static OnlineGame;

public sealed class FormTests
{
    [Fact]
    public async Task A_name_is_cleaned_and_filtered_and_a_change_reaches_the_table()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server, name: null);
        var form = Scenes.Find<GuiPlayerName>()!; // the popup is open
        foreach (string name in (string[])["ADMIN", "admin_7", "\\u0061dmin", "ad min", "ad\u200Bmi\u3164n"])
            form.OnEndEdit(name);
        Assert.Equal(
            (false, Helpers.GetLocalizedString("PlayerName.Refused")),
            (Client.IsWaitingFor(RequestType.UserRegister), form.StatusText.Value)
        );

        game.EnterName("Admin Jörg_😀&=/0123456789");
        form.ActionClose();
        game.Until(static () => League.CurrentLeagueData.IsRunning);
        Assert.Equal(("ADMINJÖRG&=/0123", 1), (League.GetPlayerScoreEntry().Username, server.Count("POST users")));

        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.PlayerName);
        game.Until(static () => Popup == FeedbackScreen.PlayerName);
        game.EnterName("Ulf");
        game.Until(static () => Popup == FeedbackScreen.None && League.GetPlayerScoreEntry().Username == "ULF");
    }

    [Fact]
    public async Task A_competition_counts_from_its_start_and_is_entered_only_when_the_server_says_so()
    {
        await using var server = await TestBackend.StartAsync(static tuning =>
        {
            tuning["CompetitionType"] = (int)PlayerStatsType.LiveMissionsWon;
            tuning["CompetitionTarget"] = 3;
            tuning["CompetitionStartUnixTimestamp"] = 1;
            tuning["CompetitionEndUnixTimestamp"] = int.MaxValue;
        });
        using var game = new OnlineGame(server);
        game.Until(static () => CompetitionController.Instance.CurrentCompetitionType != PlayerStatsType.None);
        PlayerStats.Instance.LiveMissionsWon = 4;
        CompetitionController.Instance.LoadValues(
            new JSONObject { ["CompetitionStartedValue"] = 5, ["CompetitionStartedTicks"] = $"{DateTime.UtcNow.Ticks}" }
        );
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.EnterCompetition);
        game.Until(static () => Popup == FeedbackScreen.EnterCompetition);
        var form = Scenes.Find<GuiEnterCompetition>()!; // the popup is open
        Assert.Equal((0u, true), (CompetitionController.Instance.GetProgress(), form.PanelNotFinished.IsActive));

        PlayerStats.Instance.LiveMissionsWon = 8;
        form.InitScreen();
        (form.EmailText.Value, form.HashtagText.Value) = ("rex@example.org", "march");
        foreach (var fault in (Fault[])[Fault.Unavailable, Fault.None])
        {
            Assert.True(form.PanelEnter.IsActive);
            server.Fault = fault;
            form.ActionClose();
            game.Settle();
            game.Advance();
        }
        Assert.True(form.PanelEntered.IsActive);
        Assert.Contains(server.Requests, request => request.Contains("type=%23march&value=3&minutes=0"));
    }

    [Fact]
    public void A_friends_record_survives_its_json_form()
    {
        var friend = new PlayerData("abc", "ULF", "picture", 7, Enums.NationType.Romans, PlayerStatus.Playing);

        var copy = new PlayerData(friend.GetPlayerDataJson().ToText());

        Assert.Equal(friend, copy);
        Assert.Equal(
            """{"playerId":"abc","name":"ULF","level":7,"url":"picture","nation":2}""",
            copy.GetPlayerDataJson().ToText()
        );
        Assert.Equal(PlayerStatus.Offline, copy.PlayerStatus);
        Assert.Null(PlayerData.ParseUserData(new JSONObject { ["name"] = "ULF_1000" }));
    }
}
