/*
 * Checks how networked objects are created, found by id and called, in an offline room where the
 * local player is number 1. NetworkWorld supplies the templates and the arena, and their Listener
 * component writes down what happens to it. Listener.Take returns this text and empties it, so a
 * test calls it once after the set-up and again after the step it examines. Refused calls and
 * levels show up in world.Warnings.
 */
namespace Marchwyn.Tests.Game;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Xunit;

public sealed class NetworkObjectTests : IDisposable
{
    /// <summary>
    /// Has number 2, since 1 is the local player; calls in this name come from somebody else.
    /// </summary>
    private static readonly RoomPlayer Stranger = new(2, "id", "Stranger");

    private readonly NetworkWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void An_object_knows_its_id_and_owner_before_it_is_enabled()
    {
        var swarm = Multiplayer.Create("Swarm", Vector3.UnitX, Quaternion.Identity, 7, new byte[] { 1 })!;
        // Read before the world advances: the id exists as soon as Create returns, while "started"
        // is only written in the following frame.
        int id = swarm.GetRequired<NetworkView>().ViewId;
        world.Advance();

        Assert.Equal($"enabled {id} 1 True, made by 1 with 7 System.Byte[], hello, started", Listener.Take());
        Assert.Equal(Vector3.UnitX, swarm.Position);
        Assert.Equal(swarm, Multiplayer.Views.Find(id)!.Object);
        Multiplayer.Destroy(swarm);
        Assert.False(swarm.Exists());
        Assert.Null(Multiplayer.Views.Find(id));
    }

    [Fact]
    public void A_pooled_object_is_found_by_its_id_while_it_is_inactive()
    {
        var pooled = Multiplayer.CreateForRoom("Pooled", Vector3.Zero, Quaternion.Identity)!;

        // The template is inactive, so "enabled" and "started" are missing, yet the object is told
        // of its creation and can be called.
        Assert.Equal("made by 1 with , hello", Listener.Take());
        // Owner 0 stands for the room. The object still counts as the local player's, who is alone
        // in the room and its master.
        Assert.Equal(
            (0, true),
            (pooled.GetRequired<NetworkView>().OwnerActor, pooled.GetRequired<NetworkView>().IsMine)
        );
    }

    [Fact]
    public void A_call_reaches_the_method_whose_parameters_have_the_types_of_its_arguments()
    {
        var view = Multiplayer.Create("Swarm", Vector3.Zero, Quaternion.Identity)!.GetRequired<NetworkView>();
        Listener.Take();

        view.Call("Turn", CallTarget.All, DayOfWeek.Friday, new Vector2(0.5f, 0), new[] { 1, 2 }, true);
        Assert.Equal("Friday 0.5 2 True from 1", Listener.Take());

        // DayOfWeek ends at 6, so the number 12 is refused although an enum may travel as a
        // number.
        view.Call("Turn", CallTarget.All, 12, new Vector2(0.5f, 0), new[] { 1, 2 }, true);
        view.Call("Turn", CallTarget.All, DayOfWeek.Friday);
        view.Call("Unknown", CallTarget.All);
        view.Call("Destroy", CallTarget.All);
        Assert.Equal("", Listener.Take());
        // The warnings stand in the order of the calls. Only the part after the last ": " is
        // compared, which leaves out what precedes the reason.
        Assert.Equal(
            ["its day can't be 12", "it takes 4 arguments, not 1", "no component has it", "no component has it"],
            world.Warnings.Select(static warning => warning.Split(": ")[^1])
        );
    }

    /// <summary>
    /// The two flags describe the sender: Greet listens to anybody, Decide only to the master and
    /// Order only to the object's owner.
    /// </summary>
    [Theory]
    [InlineData("Greet", false, false, "hello")]
    [InlineData("Decide", false, true, "")]
    [InlineData("Decide", true, false, "decided")]
    [InlineData("Order", true, false, "")]
    [InlineData("Order", false, true, "ordered")]
    public void A_marked_method_hears_only_whom_it_may(string method, bool isMaster, bool isOwner, string expected)
    {
        int id = Multiplayer.Create("Swarm", Vector3.Zero, Quaternion.Identity)!.GetRequired<NetworkView>().ViewId;
        Listener.Take();

        NetworkWorld.Objects.Call(new RemoteCall(1, id, method, []), new MessageInfo(Stranger, 1, isMaster, isOwner));

        Assert.Equal(expected, Listener.Take());
    }

    /// <summary>
    /// Yard exists but lies among the scenes, the second name leads to a real arena by a detour,
    /// and the third has no file.
    /// </summary>
    [Theory]
    [InlineData("Yard")]
    [InlineData("../arenas/Island")]
    [InlineData("Nowhere")]
    public void Nobody_can_order_a_level_that_is_no_arena(string name)
    {
        Multiplayer.Client.LoadLevel(name);
        world.Advance(0.2);

        Assert.Equal(("", false), (Scenes.LevelName, Multiplayer.Client.IsLoadingLevel));
        Assert.Single(world.Warnings);
    }

    [Fact]
    public void A_call_that_waited_for_the_level_finds_the_levels_objects()
    {
        Multiplayer.Client.LoadLevel("Island");
        // Object 2001 belongs to the level, which is not loaded yet. The call has to wait, so
        // "hello" comes after "started".
        Multiplayer.Client.Call(2001, "Greet", CallTarget.AllThroughServer);
        world.Advance(0.2);

        Assert.Equal("enabled 2001 0 True, started, hello", Listener.Take());
    }

    [Fact]
    public void One_search_finds_a_levels_inactive_objects_however_many_ids_are_missing()
    {
        Multiplayer.Client.LoadLevel("Island");
        world.Advance(0.2);
        // This first miss may search the scenes and allocate; it happens outside the measurement
        // on purpose.
        Assert.Null(Multiplayer.Views.Find(3000));

        // a search of the scenes allocates
        int id = 3001;
        long bytes = Garbage.Measure(() =>
        {
            // Asks for 99 ids from 3001 to 3099. The captured id keeps its value, so a repeated
            // run would go on at 3100 with ids not asked for before.
            for (int end = id + 99; id < end; id++)
                Multiplayer.Views.Find(id);
        });

        Assert.Equal(0, bytes);
        Assert.Equal("Treasure", Multiplayer.Views.Find(2002)?.Name);
    }
}
