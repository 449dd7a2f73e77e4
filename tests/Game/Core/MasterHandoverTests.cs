/*
 * Plays rounds in several connected games, freezes the master at a chosen moment and checks that
 * another client completes the work. The master is then closed, left hanging with a live
 * connection, or made to hand over its role. InitializeAsync brings ann and ben to the menus; ann
 * enters first and so becomes master, and ben is the one who has to take over. Waiting times are
 * shortened on ben because the successor's settings are the ones that count.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.GameClients;

/// <summary>The master hangs and is dropped; its successor does what was left undone.</summary>
public sealed class MasterHandoverTests : IAsyncLifetime
{
    private const string Code = "FRIENDS";

    /// <summary>
    /// Both cases of the theory expect 1 although nothing resets this field, so ben's game must
    /// hold a copy of its own.
    /// </summary>
    private static int matchStarts;

    private GameClients clients;
    private IsolatedGame ann;
    private IsolatedGame ben;

    public async ValueTask InitializeAsync()
    {
        clients = await GameClients.OpenAsync();
        (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
    }

    public ValueTask DisposeAsync() => clients.DisposeAsync();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_round_gets_its_bots_and_its_clock_when_the_first_master_is_lost_on_its_way_in(bool hasMadeBots)
    {
        ben.Run(static () => Balancing.Instance.UsePlayTime = true);
        // Subscribed before ben enters, so that a start announced twice, by the old master and by
        // the new one, would be counted.
        ben.Run(static () => NetworkController.OnMatchStated += static () => matchStarts++);
        EnterAndFreezeMaster("", hasMadeBots);
        clients.Play(ben, "");

        clients.Close(ann);

        clients.UntilAll(static () => CountPlayers() == 1 && HasOpeningTime());
        Assert.InRange(ben.Get(CountArmies), 7, 8);
        // A full round has 600 seconds; a value below that shows that the clock is not just set
        // but running.
        clients.UntilAll(static () => TimeController.Instance.LeftTimeInSeconds is > 0 and < 600);
        Assert.Equal(1, ben.Get(static () => matchStarts));
    }

    [Theory]
    [InlineData(false, true)] // before it has written the opening time
    [InlineData(true, true)] // shortly before the automatic start
    [InlineData(true, false)] // its program hangs, and the connection lives
    public void A_friends_room_starts_by_itself_when_its_host_is_lost(bool wasMasterInBattle, bool isDropped)
    {
        ben.Run(static () => Balancing.Instance.WaitingTimeTillRoomCodeMatchStarts = 1);
        if (wasMasterInBattle)
        {
            clients.Play(ann, Code);
            clients.Freeze(ann);
        }
        else
            EnterAndFreezeMaster(Code);
        clients.Play(ben, Code);
        // Room time is in milliseconds, so this waits 2.5 seconds past the opening time before the
        // master is lost.
        if (wasMasterInBattle)
            clients.UntilAll(static () => Multiplayer.Client.Time > OpeningTime() + 2500);
        // The hung master must not have started the round itself, or the wait below would prove
        // nothing about ben.
        Assert.False(ann.Get(static () => GameController.Instance.IsRoundStarted));

        // Without the drop ann stays in the room as a silent member, so ben has to act although no
        // departure is reported to him.
        if (isDropped)
            clients.Close(ann);

        clients.UntilAll(static () => GameController.Instance.IsRoundStarted && Multiplayer.Client.Room.IsVisible);
    }

    [Fact]
    public void A_friends_room_starts_by_itself_while_its_master_has_the_leave_dialog_open()
    {
        clients.Play(ann, Code);
        ben.Run(static () => Balancing.Instance.WaitingTimeTillRoomCodeMatchStarts = 1);
        clients.Play(ben, Code);
        // The dialog is open before ben becomes master; it must not keep him from starting the
        // round.
        ben.Run(static () => GUIController.Instance.ShowLeaveGame());

        clients.Close(ann);

        clients.UntilAll(static () => GameController.Instance.IsRoundStarted);
    }

    [Fact]
    public void Players_who_joined_a_hung_master_get_their_places_and_the_state_of_the_treasure()
    {
        var (cleo, dan) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "");
        clients.Play(ben, "");
        // With a closing time of 0 ben closes the room as soon as he is in charge, which the wait
        // below uses as a sign of his work.
        ben.Run(static () => Balancing.Instance.RoomCloseTimeInSeconds = 0);
        clients.Freeze(ann);
        // cleo and dan enter while the master is frozen, so nobody has given them a place or told
        // them about the treasure.
        clients.Play(cleo, "");
        clients.Play(dan, "");

        // A frozen game does not send by itself, so the handover is flushed by hand.
        ann.Run(static () =>
        {
            NetworkController.Instance.SwitchMasterClient();
            Multiplayer.Client.Flush();
        });

        clients.UntilAll(static () => CountArmies() == 8 && !Multiplayer.Client.Room.IsOpen);
        // Dan must have learnt the same due time as ben; a 0 on ben's side means no cooldown yet
        // and keeps the wait going.
        clients.Until(() => ben.Get(TreasureDueAt) is > 0 and var due && Math.Abs(due - dan.Get(TreasureDueAt)) < 0.5);
    }

    /// <summary>Room time in seconds; 0 while the treasure is not cooling down.</summary>
    private static double TreasureDueAt() =>
        Scenes.Find<Treasure>()!.GetTimeLeftInCooldown() is > 0 and var left
            ? left + Multiplayer.Client.Time / 1000.0
            : 0;

    private static int OpeningTime() => Multiplayer.Client.Room.Properties.Get<int>(GameController.RoomOpenKey);

    /// <summary>
    /// 0 stands for an opening time that no master has written yet.
    /// </summary>
    private static bool HasOpeningTime() => OpeningTime() != 0;

    /// <summary>The master hangs after it has ordered the level and before its army exists.</summary>
    private void EnterAndFreezeMaster(string code, bool hasMadeBots = false)
    {
        // The static lambda cannot capture the code, so it is passed along as an argument.
        ann.Run(static code => NetworkController.Instance.StartBattle(code), code);
        clients.Until(() =>
            hasMadeBots
                ? ann.Get(static () => SwarmsController.Instance.Exists() && CountArmies() > 0)
                : ann.Get(static () => Multiplayer.Client.Level.Length > 0)
        );
        // Orders still waiting to be sent would be held back by the freeze, and the others would
        // never learn of the level.
        ann.Run(static () => Multiplayer.Client.Flush());
        clients.Freeze(ann);
    }
}
