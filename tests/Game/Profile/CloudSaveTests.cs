/*
 * A local save with 1 gold and one hour of play meets records in a stubbed cloud, and the tests
 * check which of them is kept. Records are compared by played time, not by their contents.
 * LoadSave fetches them, ShowCloudSaveOverrideFeedback offers a longer one to the player, and
 * OverrideLocalSaveWithCloud carries out the answer. Gold is the mark by which the tests tell
 * which save won.
 */
namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.Engine.Data;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.UI;
using Xunit;

public sealed class CloudSaveTests : IDisposable
{
    private static readonly long LocalTime = TimeSpan.FromHours(1).Ticks;

    private readonly SavedGame game = new();
    private readonly StubCloud cloud = new();

    public CloudSaveTests()
    {
        CurrencyGold.SetGold(1);
        // Gives the local save its hour of play, the mark that the records are measured against.
        game.Clock.Advance(TimeSpan.FromTicks(LocalTime));
        SaveController.Instance.EnableCloudSave(true);
        CloudSave.Service = cloud;
    }

    private static SaveController Saves => SaveController.Instance;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0, true, 1)]
    [InlineData(1, false, 1)]
    [InlineData(1, true, 77)]
    public void Only_a_record_that_was_played_longer_is_offered(long extraTicks, bool accepts, int gold)
    {
        // With equal times nothing is offered, and accepting changes nothing, so the gold stays 1.
        // A single extra tick is enough for an offer, which then gives 77 if accepted and leaves 1
        // if refused.
        cloud.Saves.Add(CreateRecord(77, LocalTime + extraTicks));

        Saves.LoadSave();
        Assert.Equal(extraTicks > 0, Saves.ShowCloudSaveOverrideFeedback());
        Saves.OverrideLocalSaveWithCloud(accepts);

        game.Restart();
        Assert.Equal(gold, CurrencyGold.Gold);
        CloudSave.Service = cloud;
        Saves.LoadSave();
        // A refused record is still in the cloud and still longer, so it is offered again after
        // the restart. An accepted one no longer is.
        Assert.Equal(!accepts, Saves.ShowCloudSaveOverrideFeedback());
    }

    [Fact]
    public void A_conflict_is_won_by_the_first_of_the_longest_played_and_asked_about_on_the_main_screen()
    {
        byte[] winner = CreateRecord(2, 3 * LocalTime);
        // The empty record must be passed over. Two records share the longest time of three hours,
        // and the earlier of them, with 2 gold, has to win.
        cloud.Saves.AddRange([
            [],
            CreateRecord(5, 2 * LocalTime),
            winner,
            CreateRecord(3, 3 * LocalTime),
        ]);

        Saves.LoadSave();
        // Resolving the conflict has already written the winner back, so it is the one record
        // left. Assert.Single returns it for the comparison.
        Assert.Same(winner, Assert.Single(cloud.Saves));
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        game.Advance(2);
        Assert.Equal(FeedbackScreen.OverrideWithCloudSave, UIFeedbackController.Instance.CurrentFeedbackScreen);

        // While the question is unanswered, syncing must not replace the cloud record with the
        // shorter local save.
        Saves.SyncCloudSave();
        Assert.Same(winner, cloud.Saves[0]);
        Saves.OverrideLocalSaveWithCloud(true);
        Saves.SyncCloudSave();

        var uploaded = new SaveGame();
        Assert.True(uploaded.DeserializeByteData(cloud.Saves[0]));
        // The accepted save is uploaded with one tick more than the record it came from.
        Assert.Equal((2, 3 * LocalTime + 1), (uploaded.PlayerData?.GetInt("Gold"), uploaded.PlayedTime));
        string[] names = [.. uploaded.SerializeData().Names];
        Assert.Equal(("PlayerData", "PlayTime"), (names[0], names[^1]));
        Assert.Empty(names.Intersect(["UpgradeData", "HeroSkillData", "GameStateData", "ChestData"]));
    }

    private static byte[] CreateRecord(int gold, long playedTime) =>
        new SaveGame
        {
            PlayerData = new JSONObject { ["Gold"] = gold },
            PlayedTime = playedTime,
        }.SerializeByteData();

    internal sealed class StubCloud : ICloudSaveService
    {
        public List<byte[]> Saves { get; private set; } = [];
        public bool IsAvailable => true;

        public void Connect(Action<string?> done) => done(null);

        public void Load(string name, Action<IReadOnlyList<byte[]>, string?> done) => done(Saves, null);

        public void Resolve(string name, byte[] data, Action<string?> done) => Save(name, data, done);

        /// <summary>
        /// Replaces the list instead of changing it, so the one handed out by Load keeps its
        /// records. As Resolve comes here too, a conflict ends with a single record.
        /// </summary>
        public void Save(string name, byte[] data, Action<string?> done)
        {
            Saves = [data];
            done(null);
        }
    }
}
