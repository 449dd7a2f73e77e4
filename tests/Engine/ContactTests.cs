/*
 * Checks which contact shapes meet, what their objects are told, and what queries and taps find.
 * Most tests place circles on the x axis with Circle, change something, let one fixed step of 0.04
 * seconds pass and read the log of a ContactRecorder. Contacts are worked out in the steps, so a
 * change shows in the logs only after Advance.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Physics;
using Xunit;

public class ContactTests
{
    /// <summary>
    /// Writes contacts as text: "+b" when b is met, a dot for each step in which a contact lasts,
    /// "-b" when it ends. The first step of a contact gives both, "+b.".
    /// </summary>
    private sealed class ContactRecorder : Component, IContactEntered, IContactStaying, IContactLeft
    {
        public string Events { get; private set; } = "";
        public Action? WhenEntered { get; set; }

        /// <summary>
        /// Empties the log as well, so each check sees only what has happened since the last one.
        /// </summary>
        public string Drain()
        {
            string events = Events;
            Events = "";
            return events;
        }

        public void ContactEntered(ContactShape other)
        {
            Events += "+" + other.Object.Name;
            WhenEntered?.Invoke();
        }

        public void ContactStaying(ContactShape other) => Events += ".";

        public void ContactLeft(ContactShape other) => Events += "-" + other.Object.Name;
    }

    /// <summary>
    /// The circle looks for the layer Swarm whatever its own layer is. With the default layer two
    /// circles find each other.
    /// </summary>
    private static ContactRecorder Circle(string name, float x, float radius, string layer = "Swarm")
    {
        var obj = new SceneObject(name) { LocalPosition = new Vector3(x, 0, 0), Layer = Layer.Named(layer) };
        var circle = obj.Add<CircleContact>();
        (circle.Radius, circle.With) = (radius, Layers.Of("Swarm"));
        return obj.Add<ContactRecorder>();
    }

    [Fact]
    public void Both_partners_hear_of_a_contact_and_of_its_end()
    {
        using var test = new TestWorld();
        var (a, b, far) = (Circle("a", 0, 1), Circle("b", 1.5f, 1), Circle("far", 9, 1));
        test.Advance(0.08);
        Assert.Equal(("+b..", "+a..", ""), (a.Drain(), b.Drain(), far.Drain()));

        // The distance grows from 1.5 to 2.5, more than both radii together. The scale of 2 below
        // makes the radius of a 2, and 2 + 1 reaches b again.
        a.Object.LocalPosition = new Vector3(-1, 0, 0);
        test.Advance(0.04);
        Assert.Equal(("-b", "-a"), (a.Drain(), b.Drain()));

        a.Object.LocalScale = new Vector3(2, 1, 2);
        test.Advance(0.04);
        Assert.Equal(("+b.", "+a."), (a.Drain(), b.Drain()));
    }

    [Fact]
    public void Who_stays_hears_left_when_the_partner_goes_and_entered_when_it_returns()
    {
        using var test = new TestWorld();
        var (a, b) = (Circle("a", 0, 1), Circle("b", 1.5f, 1));
        test.Advance(0.04);
        a.Drain();
        b.Drain();

        b.Object.SetActive(false);
        test.Advance(0.04);
        // Only a hears of the end, because b is inactive.
        Assert.Equal(("-b", ""), (a.Drain(), b.Drain()));
        b.Object.SetActive(true);
        test.Advance(0.04);
        Assert.Equal(("+b.", "+a."), (a.Drain(), b.Drain()));

        // disabling and enabling between two steps also starts a new contact
        b.Object.SetActive(false);
        b.Object.SetActive(true);
        test.Advance(0.04);
        Assert.Equal(("-b+b.", "+a."), (a.Drain(), b.Drain()));

        b.Object.Destroy();
        test.Advance(0.04);
        Assert.Equal("-b", a.Drain());
    }

    [Fact]
    public void A_handler_that_switches_things_off_leaves_nobody_with_half_a_contact()
    {
        using var test = new TestWorld();
        var (a, b, c) = (Circle("a", 0, 1), Circle("b", 0, 1), Circle("c", 0, 1));
        // The handler runs while the step is still telling of new contacts. By then a has heard
        // "+b" and must get "-b" later, but b hasn't heard of a and so must get nothing at all.
        a.WhenEntered = () => b.Object.SetActive(false);
        test.Advance(0.08);
        // c never got an event about b
        Assert.Equal(("+b+c.-b.", "", "+a.."), (a.Drain(), b.Drain(), c.Drain()));

        var second = c.Object.Add<ContactRecorder>();
        a.WhenEntered = null;
        // Now c switches itself off in the first of its two recorders. The second one, on the same
        // object, must not hear of b any more, and no dot follows.
        c.WhenEntered = () => c.Object.SetActive(false);
        b.Object.SetActive(true);
        test.Advance(0.04);
        Assert.Equal(("+b", ""), (c.Drain(), second.Drain()));
    }

    [Fact]
    public void A_swept_shape_meets_what_it_jumps_over()
    {
        using var test = new TestWorld();
        var (bullet, coin) = (Circle("bullet", -5, 0.2f), Circle("coin", 0, 0.2f));
        test.Advance(0.04);
        bullet.Object.LocalPosition = new Vector3(5, 0, 0);
        test.Advance(0.04);
        Assert.Equal("", coin.Drain());

        bullet.Get<ContactShape>()!.IsSwept = true;
        // This step passes with the bullet at 5, so the next sweep runs from 5 to -5, across the
        // coin at 0.
        test.Advance(0.04);
        bullet.Object.LocalPosition = new Vector3(-5, 0, 0);
        // a query between steps sees the current position, and doesn't shorten the sweep
        Assert.Equal("bullet", Assert.Single(Near(new Vector3(-5, 0, 0))).Object.Name);
        Assert.Equal("coin", Assert.Single(Near(Vector3.Zero)).Object.Name);
        test.Advance(0.04);
        Assert.StartsWith("+bullet", coin.Drain());
    }

    [Fact]
    public void A_swept_box_meets_what_it_jumps_over()
    {
        using var test = new TestWorld();
        var coin = Circle("coin", 0, 0.2f);
        var ram = new SceneObject("ram")
        {
            LocalPosition = new Vector3(-9, 0, 0),
            LocalAngles = new Vector3(0, 30, 0),
            Layer = Layer.Named("Swarm"),
        };
        ram.Add<BoxContact>().IsSwept = true;
        test.Advance(0.04);
        // This path crosses x = 0 at z = 1 and misses the coin, though a plain rectangle around
        // the whole path would cover it. The way back crosses at z = 0 and hits.
        ram.LocalPosition = new Vector3(9, 0, 2);
        test.Advance(0.04);
        Assert.Equal("", coin.Drain());
        ram.LocalPosition = new Vector3(-9, 0, -2);
        test.Advance(0.04);
        Assert.Equal("+ram.", coin.Drain());
    }

    private static List<ContactShape> Near(Vector3 position)
    {
        var found = new List<ContactShape>();
        Contacts.FindInCircle(position, 0.1f, Layers.All, found);
        return found;
    }

    [Fact]
    public void Shapes_follow_whatever_happens_to_their_parents()
    {
        using var test = new TestWorld();
        var (a, b) = (Circle("a", 0, 1), Circle("b", 5, 1));
        var (cart, shed) = (new SceneObject("cart"), new SceneObject("shed", active: false));
        a.Object.SetParent(cart);

        // Makes one change, lets one step pass and returns what b has heard. The calls build on
        // each other, so their order matters.
        string After(Action change)
        {
            change();
            test.Advance(0.04);
            return b.Drain();
        }

        Assert.Equal("", After(() => { }));
        // The parent's scale makes the radius of a 4.5, and 4.5 + 1 bridges the distance of 5.
        Assert.Equal("+a.", After(() => cart.LocalScale = new Vector3(4.5f, 1, 4.5f)));
        Assert.Equal("-a", After(() => cart.LocalScale = Vector3.One));
        Assert.Equal("+a.", After(() => cart.LocalPosition = new Vector3(4, 0, 0)));
        Assert.Equal("-a", After(() => cart.SetActive(false)));
        // Leaving the inactive cart makes a active again. It keeps its place in the world, 4,
        // beside b; at its local position of 0 it would touch nothing.
        Assert.Equal("+a.", After(() => a.Object.SetParent(null)));
        Assert.Equal("-a", After(() => a.Object.SetParent(shed)));
    }

    /// <summary>
    /// Unturned, the box reaches 2 along x, and with the circle's 0.5 that is enough for 2.4.
    /// Turned by 90 degrees it reaches only 0.5, so contact ends beyond 1.
    /// </summary>
    [Theory]
    [InlineData(0, 2.4f, true)] // beside the long side
    [InlineData(45, 2.4f, false)] // turned away
    [InlineData(90, 2.4f, false)]
    [InlineData(90, 0.9f, true)]
    public void A_box_turns_with_its_object(float degrees, float x, bool touches)
    {
        using var test = new TestWorld();
        var box = new SceneObject("box") { LocalAngles = new Vector3(0, degrees, 0), Layer = Layer.Named("Obstacle") };
        box.Add<BoxContact>().Size = new Vector2(4, 1);
        var circle = Circle("c", x, 0.5f);
        // Circle sets it to look for Swarm, which would never find the box.
        circle.Get<ContactShape>()!.With = Layers.Of("Obstacle");
        test.Advance(0.04);
        Assert.Equal(touches, circle.Events.Length > 0);
    }

    [Fact]
    public void A_tap_finds_the_smallest_thing_at_the_point_and_standing_things_before_the_ground()
    {
        using var test = new TestWorld();
        var camera = new SceneObject("camera")
        {
            LocalPosition = new Vector3(0, 50, -50),
            LocalAngles = new Vector3(45, 0, 0),
        }.Add<Camera>();
        var ground = new SceneObject("ground") { Layer = Layer.Named("Ground") };
        ground.Add<BoxContact>().Size = new Vector2(300, 300);
        Circle("coin", 10, 1, "Items");
        Circle("tower", 20, 1, "Obstacle").Get<ContactShape>()!.Height = 10;

        // Turns a place in the world into a point on the screen and picks there, so the way from
        // camera to ground is tested in both directions.
        string? Tap(Vector3 position) =>
            Contacts.Pick(camera.ToScreen(position), Layers.Of("Ground", "Items", "Obstacle"))?.Object.Name;

        Assert.Equal("coin", Tap(new Vector3(10, 0, 0.5f)));
        Assert.Equal("ground", Tap(new Vector3(12, 0, 0)));
        // The point is 9 above the ground, and the view through it meets the ground well behind
        // the tower. Only the height of 10 lets the tap find it.
        Assert.Equal("tower", Tap(new Vector3(20, 9, 0)));
        var hit = Contacts.Pick(camera.ToScreen(new Vector3(-30, 0, 12)), Layers.Of("Ground"));
        Assert.True(Vector3.Distance(hit!.Value.Point, new Vector3(-30, 0, 12)) < 0.01f);
    }
}
