namespace Marchwyn.Tests.Server;

using System.Numerics;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;
using Microsoft.Extensions.Time.Testing;
using Xunit;

public class RoomStateTests
{
    private const int LevelObject = ObjectIds.FirstOfLevel;

    private readonly FakeTimeProvider time = new();
    private readonly Mailbox heard = new();
    private readonly RoomState room;

    public RoomStateTests() => room = new RoomState("Hall", new RoomOptions(), new RoomLimits(), heard, time);

    [Fact]
    public void A_late_joiner_gets_what_still_counts_in_order()
    {
        int ann = Enter();
        int ben = Enter();
        Assert.Null(room.Receive(ann, Creation(ann, 1)));
        Assert.Null(room.Receive(ann, Creation(ann, 2)));
        Assert.Null(room.Receive(ben, MessageTests.CallMessage(Id(ann, 1), "Gone", isBuffered: true)));
        Assert.Null(room.Receive(ben, MessageTests.CallMessage(Id(ann, 2), "Stays", isBuffered: true)));
        Assert.Null(room.Receive(ben, MessageTests.CallMessage(Id(ann, 2), "Unkept")));
        Assert.Null(room.Receive(ann, Creation(ann, 3)));
        Assert.Null(room.Receive(ann, Destruction(Id(ann, 1))));
        room.Leave(ben);

        int cat = Enter();

        Assert.Equal(
            [ServerMessage.Joined, ServerMessage.ObjectCreated, ServerMessage.Called, ServerMessage.ObjectCreated],
            heard.KindsFor(cat)
        );
    }

    [Fact]
    public void A_leaving_master_takes_its_objects_and_leaves_those_of_the_room()
    {
        int ann = Enter();
        int ben = Enter();
        room.Receive(ann, Creation(ann, 1));
        room.Receive(ann, Creation(ann, 2, owner: 0));
        heard.Clear();

        room.Leave(ann);
        Assert.Equal(ben, room.Master);
        Assert.Equal([ServerMessage.MasterChanged, ServerMessage.PlayerLeft], heard.KindsFor(ben));
        int cat = Enter();
        Assert.Equal([ServerMessage.Joined, ServerMessage.ObjectCreated], heard.KindsFor(cat));
        Assert.Null(room.Receive(ben, Destruction(Id(ann, 2))));
    }

    [Fact]
    public void What_a_player_may_not_do_is_refused()
    {
        int ann = Enter();
        int ben = Enter();
        room.Receive(ann, Creation(ann, 1));
        heard.Clear();
        byte[][] forbidden =
        [
            Creation(ann, 2),
            Creation(ben, 1, owner: ann),
            Creation(ben, 1, owner: 0),
            Destruction(Id(ann, 1)),
            new MessageWriter().Start(ClientMessage.LoadLevel).Named("Island"),
            MessageTests.CallMessage(5, "Call"),
            MessageTests.CallMessage(LevelObject, "Call", CallTarget.Master, isBuffered: true),
            new byte[Limits.Message + 1],
        ];

        Assert.All(forbidden, message => Assert.NotNull(room.Receive(ben, message)));
        Assert.Empty(heard.For(ann));
    }

    [Fact]
    public void One_player_cannot_fill_the_room()
    {
        int ann = Enter();
        int ben = Enter();
        int number = 0;
        while (room.Receive(ann, Creation(ann, number)) is null)
            number++;

        Assert.InRange(number, 100, new RoomLimits().Objects / 2);
        Assert.Null(room.Receive(ben, Creation(ben, 1)));
        Assert.Null(room.Receive(ben, MessageTests.CallMessage(LevelObject, "Call", isBuffered: true)));
    }

    [Fact]
    public void A_former_master_counts_as_master_for_what_was_on_its_way()
    {
        int ann = Enter();
        int ben = Enter();
        var appointment = new MessageWriter().Start(ClientMessage.AppointMaster);
        appointment.UShort(ben);
        room.Receive(ben, appointment.Written);
        heard.Clear();

        room.Receive(ann, MessageTests.CallMessage(LevelObject, "Decide"));
        time.Advance(TimeSpan.FromMilliseconds(5000));
        room.Receive(ann, MessageTests.CallMessage(LevelObject, "Decide"));

        Assert.Equal([true, false], heard.For(ben).Select(message => message[3] == 1));
    }

    [Fact]
    public void A_new_level_drops_the_old_ones_objects_and_calls()
    {
        int ann = Enter();
        room.Receive(ann, Creation(ann, 1));
        room.Receive(ann, MessageTests.CallMessage(LevelObject, "Old", isBuffered: true));
        room.Receive(ann, MessageTests.CallMessage(ObjectIds.FirstLasting, "Lasting", isBuffered: true));
        room.Receive(ann, new MessageWriter().Start(ClientMessage.LoadLevel).Named("Island"));
        Assert.Null(room.Receive(ann, Creation(ann, 2)));

        int ben = Enter();

        Assert.Equal([ServerMessage.Joined, ServerMessage.Called], heard.KindsFor(ben));
    }

    [Fact]
    public void Actor_numbers_start_again_and_leave_out_those_in_use()
    {
        int ann = Enter();
        for (int i = 2; i <= ObjectIds.MaxActor; i++)
            room.Leave(Enter());

        Assert.Equal((1, 2), (ann, Enter()));
    }

    private int Enter()
    {
        Assert.Null(room.Enter("id", new PlayerCard("", []), out int actor));
        return actor;
    }

    private static int Id(int actor, int number) => ObjectIds.FirstOf(actor) + number;

    private static byte[] Creation(int actor, int number, int? owner = null)
    {
        var writer = new MessageWriter().Start(ClientMessage.CreateObject);
        new ObjectRecord(0, Id(actor, number), owner ?? actor, 0, "Swarm", Vector3.Zero, Quaternion.Identity, []).Write(
            writer
        );
        return writer.Written.ToArray();
    }

    private static byte[] Destruction(int id)
    {
        var writer = new MessageWriter().Start(ClientMessage.DestroyObject);
        writer.Int(id);
        return writer.Written.ToArray();
    }
}

internal static class WriterExtensions
{
    public static byte[] Named(this MessageWriter writer, string name)
    {
        writer.Name(name);
        return writer.Written.ToArray();
    }
}
