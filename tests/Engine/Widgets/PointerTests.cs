namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Engine.UI.Pointer;
using Xunit;

public class PointerTests
{
    /// <summary>Records its pointer events.</summary>
    private sealed class PointerRecorder : Component
    {
        protected override void PointerPressed(PointerEvent pointer) => HookRecorder.Lines.Add($"{Name}.pressed");

        protected override void PointerReleased(PointerEvent pointer) => HookRecorder.Lines.Add($"{Name}.released");

        protected override void PointerLeft(PointerEvent pointer) => HookRecorder.Lines.Add($"{Name}.left");

        public void Clicked() => HookRecorder.Lines.Add($"{Name}.clicked");
    }

    private sealed class SelectionRecorder : Component
    {
        protected override void Frame() => HookRecorder.Lines.Add($"{Widgets.Selected?.Name} selected");
    }

    /// <summary>Counts the taps that no widget takes.</summary>
    private sealed class Battlefield : Component
    {
        public int Taps { get; private set; }

        protected override void Frame()
        {
            if (World.Current.Input.WasReleased && !Widgets.IsPointerOver)
                Taps++;
        }
    }

    private static TestWorld Open(string widgets)
    {
        var test = new TestWorld(
            ("scenes/S.xml", $"""<scene><object name="root"><Canvas/>{widgets}</object></scene>""")
        );
        test.World.Scenes.LoadNow("S");
        return test;
    }

    private static string Button(string name, string more = "") =>
        $"""<object name="{name}"><Rect size="200 80" {more}/><Image/><Button click="#{name}.PointerRecorder.Clicked"/><PointerRecorder/><object name="{name}Label"><Text value="Go"/></object></object>""";

    [Theory]
    [InlineData(0.1, 0, false)]
    [InlineData(0.1, 100, true)]
    [InlineData(0.4, 0, true)]
    public void The_second_half_of_a_double_click_hits_nothing_that_lay_behind(double pause, float way, bool hits)
    {
        using var test = Open(Button("behind") + Button("closing"));
        var closing = Scenes.FindByName("closing")!;
        closing.GetRequired<Button>().Click += () => closing.SetActive(false);
        var pointer = new PointerDriver(test);
        var centre = PointerDriver.ScreenPositionOf("closing");
        pointer.Tap("closing");
        HookRecorder.Lines.Clear();

        test.Advance(pause);
        pointer.Press(centre + new Vector2(way / 2, 0)).Release();

        Assert.Equal(hits, HookRecorder.Lines.Contains("behind.clicked"));
    }

    [Theory]
    [InlineData(0.1, 300, false)] // the form's button
    [InlineData(0.1, 400, true)]
    [InlineData(0.7, 0, true)]
    public void After_the_Enter_key_a_click_on_the_closed_form_hits_nothing(double pause, int pixels, bool hits)
    {
        using var test = Open(
            """
            <object name="behind"><Rect anchor="stretch"/><Image/><Button click="#behind.PointerRecorder.Clicked"/><PointerRecorder/></object>
            <object name="form"><Rect size="400 60"/><Image/><InputField text="#typed"/><object name="typed"><Text/></object></object>
            """
        );
        var form = Scenes.FindByName("form")!;
        form.GetRequired<InputField>().Submitted += _ => form.SetActive(false);
        var pointer = new PointerDriver(test);
        var centre = PointerDriver.ScreenPositionOf("form");
        pointer.Tap("form");
        test.World.Input.TypeCharacter('\r');
        HookRecorder.Lines.Clear();

        test.Advance(pause);
        pointer.Press(centre + new Vector2(pixels, 0)).Release();

        Assert.Equal(hits, HookRecorder.Lines.Contains("behind.clicked"));
    }

    [Fact]
    public void A_press_that_the_window_loses_clicks_nothing_and_the_next_one_counts()
    {
        using var test = Open(Button("a"));
        var pointer = new PointerDriver(test);
        pointer.Press("a");

        test.World.Input.CancelPress();
        test.Advance(0.04);
        Assert.Equal("a.pressed a.left a.released", string.Join(' ', HookRecorder.Lines));
        pointer.Tap("a");

        Assert.Equal("a.clicked", HookRecorder.Lines[^1]);
    }

    [Theory]
    [InlineData("", "a.pressed a.released a.clicked")]
    [InlineData("""<object><Rect size="50 50"/><Image color="#00000000"/></object>""", "")]
    [InlineData(
        """<object><Rect size="50 50"/><Image ignoresPointer="true"/></object>""",
        "a.pressed a.released a.clicked"
    )]
    [InlineData(
        """<object><Rect size="50 50"/><Image isEnabled="false"/></object>""",
        "a.pressed a.released a.clicked"
    )]
    [InlineData("""<object active="false"><Rect size="50 50"/><Image/></object>""", "a.pressed a.released a.clicked")]
    [InlineData(
        """<object><CanvasGroup takesInput="false"/><object><Rect size="50 50"/><Image/></object></object>""",
        "a.pressed a.released a.clicked"
    )]
    [InlineData("""<object><CanvasGroup alpha="0"/><object><Rect size="50 50"/><Image/></object></object>""", "")]
    [InlineData(
        """<object><Canvas hasOwnOrder="true" order="-1"/><object><Rect size="50 50"/><Image/></object></object>""",
        "a.pressed a.released a.clicked"
    )]
    public void Whatever_lies_on_a_button_holds_off_the_pointer_unless_it_is_told_not_to(string above, string heard)
    {
        using var test = Open(Button("a") + above);

        new PointerDriver(test).Tap("a");

        Assert.Equal(heard, HookRecorder.Drain());
    }

    [Fact]
    public void The_release_goes_to_what_was_pressed()
    {
        using var test = Open(Button("a") + Button("b", "at=\"400 0\""));
        var pointer = new PointerDriver(test);

        pointer.Press("a").Move(400, 0).Release();
        Assert.Equal("a.pressed a.left a.released", HookRecorder.Drain());

        pointer.Press("a").Move(400, 0).Move(-400, 0).Release();
        Assert.Equal("a.pressed a.left a.released a.clicked", HookRecorder.Drain());
    }

    [Fact]
    public void A_disabled_button_does_nothing_but_its_neighbours_still_hear()
    {
        using var test = Open(Button("a"));
        Scenes.FindByName("a")!.Get<Button>()!.IsInteractable = false;

        new PointerDriver(test).Tap("a");

        Assert.Equal("a.pressed a.released", HookRecorder.Drain());
    }

    [Fact]
    public void A_press_selects_a_control_or_clears_the_selection_before_the_frame_hooks()
    {
        using var test = Open(Button("a") + "<object><SelectionRecorder/></object>");
        var pointer = new PointerDriver(test);

        pointer.Tap("aLabel");
        Assert.Equal("a.pressed a selected a.released a.clicked a selected", HookRecorder.Drain());
        Assert.True(Widgets.IsPointerOver);

        pointer.Press(new Vector2(10, 10));
        Assert.Equal(" selected", HookRecorder.Drain());
        Assert.False(Widgets.IsPointerOver);
    }

    [Fact]
    public void A_tap_that_closes_a_window_does_not_reach_what_lies_behind_it()
    {
        using var test = Open(Button("a") + "<object><Battlefield/></object>");
        var battlefield = Scenes.Find<Battlefield>()!;
        Scenes.FindByName("a")!.Get<Button>()!.Click += () => Scenes.FindByName("a")!.Destroy();

        new PointerDriver(test).Tap("a");
        Assert.Equal(0, battlefield.Taps);

        new PointerDriver(test).Press(new Vector2(960, 540)).Release();
        Assert.Equal(1, battlefield.Taps);
    }

    [Fact]
    public void The_pointer_stays_where_it_was_moved_within_the_frame_of_a_press()
    {
        using var test = Open("");
        var input = test.World.Input;

        input.PressPointer(new Vector2(10, 10));
        input.MovePointer(new Vector2(50, 50));
        test.Advance(0.04);
        Assert.Equal((true, new Vector2(10, 10)), (input.WasPressed, input.Pointer));
        test.Advance(0.04);
        Assert.Equal((true, new Vector2(50, 50)), (input.IsDown, input.Pointer));
    }

    [Fact]
    public void A_card_shows_its_back_when_it_is_turned()
    {
        using var test = Open(
            """
            <object name="card"><Rect size="200 300"/>
              <object name="face"><Rect size="200 300"/><OneSided/><Image/><PointerRecorder/></object>
              <object name="back" rotation="0 180 0"><Rect size="200 300"/><OneSided/><Image/><PointerRecorder/></object>
            </object>
            """
        );
        var pointer = new PointerDriver(test);
        foreach (float angle in (float[])[0, 80, 100, 180])
        {
            Scenes.FindByName("card")!.LocalAngles = new Vector3(0, angle, 0);
            pointer.Press("card").Release();
        }

        Assert.Equal(
            "face face back back",
            HookRecorder.Drain().Replace(".pressed", "").Replace(" face.released", "").Replace(" back.released", "")
        );
    }
}
