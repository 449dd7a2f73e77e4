namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Engine.UI.Layout;
using Xunit;

public class ControlTests
{
    private sealed class ChangeRecorder : Component
    {
        public void Toggled(bool on) => HookRecorder.Lines.Add($"{Name}={on}");

        public void Slid(float value) => HookRecorder.Lines.Add(FormattableString.Invariant($"{value}"));

        public void Chosen(int index) => HookRecorder.Lines.Add($"chosen {index}");

        public void Typed(string text) => HookRecorder.Lines.Add($"'{text}'");
    }

    private static TestWorld Open(string widgets)
    {
        var test = new TestWorld(
            ("scenes/S.xml", $"""<scene><object name="root"><Canvas/><ToggleGroup/>{widgets}</object></scene>"""),
            (
                "templates/Entry.xml",
                """<template><object name="entry"><Rect size="200 40"/><Image/><Button/><object><Text/></object></object></template>"""
            )
        );
        test.World.Scenes.LoadNow("S");
        return test;
    }

    private static T Get<T>(string name)
        where T : class => Scenes.FindByName(name)!.GetRequired<T>();

    [Fact]
    public void The_old_toggle_of_a_group_reports_off_before_the_new_one_reports_on()
    {
        static string Toggle(string name, int x) =>
            $"""
                <object name="{name}"><Rect size="50 50" at="{x} 0"/><Image/><ChangeRecorder/>
                  <Toggle group="#root" mark="#{name}Mark" changed="#{name}.ChangeRecorder.Toggled"/><object name="{name}Mark"><Image/></object></object>
                """;
        using var test = Open(Toggle("a", 0) + Toggle("b", 100));
        var pointer = new PointerDriver(test);
        Get<Toggle>("a").IsOn = true;

        pointer.Tap("b");
        pointer.Tap("b");
        Assert.Equal("a=False b=True", HookRecorder.Drain());
        Assert.Null(Scenes.FindByName("aMark"));

        Get<Toggle>("a").IsOn = true;
        Assert.Equal("", HookRecorder.Drain());
        Assert.False(Get<Toggle>("b").IsOn);
    }

    [Fact]
    public void A_slider_follows_the_finger_in_whole_steps()
    {
        using var test = Open(
            """
            <object name="it"><Rect size="400 40"/><Image/><ChangeRecorder/><Slider maxValue="4" isInteger="true" changed="#it.ChangeRecorder.Slid" handle="#knob"/>
              <object name="knob"><Rect size="40 40"/><Image/></object></object>
            """
        );
        Get<Slider>("it").Value = 1;
        Assert.Equal(-100, Get<Rect>("knob").Object.LocalPosition.X);

        new PointerDriver(test).Press("it").Move(90, 0, frames: 3).Move(500, 0).Release();

        Assert.Equal("2 3 4", HookRecorder.Drain());
        Assert.Equal(200, Get<Rect>("knob").Object.LocalPosition.X);
    }

    [Fact]
    public void A_drop_down_opens_over_everything_and_closes_beside_it()
    {
        using var test = Open(
            """
            <object name="it"><Rect size="200 40"/><Image/><ChangeRecorder/>
              <DropDown options="North|South|East" value="1" label="#label" list="#list" entry="Entry" changed="#it.ChangeRecorder.Chosen"/>
              <object name="label"><Text/></object>
              <object name="list"><Rect anchor="bottom" pivot="0.5 1"/><Column/></object></object>
            <object name="cover"><Rect size="400 400" at="0 -240"/><Image/></object>
            """
        );
        var pointer = new PointerDriver(test);
        Assert.Equal("South", Get<Text>("label").Value);

        pointer.Tap("it");
        var entries = Scenes.FindByName("list")!;
        Assert.Equal(3, entries.ChildCount);
        var third = Widgets.ToScreen(entries.Child(2).Position);
        pointer.Press(third).Release();
        Assert.Equal(
            ("East", "chosen 2", null),
            (Get<Text>("label").Value, HookRecorder.Drain(), Scenes.FindByName("list"))
        );

        pointer.Tap("it");
        pointer.Press(new Vector2(5, 5)).Release();
        Assert.Null(Scenes.FindByName("list"));
        Assert.Equal("", HookRecorder.Drain());
    }

    [Fact]
    public void A_list_that_need_not_scroll_ends_below_its_last_entry()
    {
        using var test = Open(
            """
            <object name="it"><Rect size="200 40"/><DropDown list="#list" entry="Entry"/>
              <object name="list"><Rect size="200 100"/><object><Rect anchor="stretch" inset="5"/><ScrollView content="#entries"/>
                <object name="entries"><Rect anchor="stretchTop"/><Column/></object></object></object></object>
            """
        );
        float Height(int options)
        {
            var dropDown = Get<DropDown>("it");
            dropDown.Options = [.. Enumerable.Repeat("North", options)];
            dropDown.Open();
            return Get<Rect>("list").Height;
        }

        Assert.Equal((50, 100, 90), (Height(1), Height(5), Height(2)));
    }

    [Fact]
    public void A_field_takes_letters_that_its_validator_lets_in()
    {
        using var test = Open(
            """
            <object name="it"><Rect size="400 60"/><Image/><ChangeRecorder/>
              <InputField text="#shown" hint="#hint" maxLength="5" changed="#it.ChangeRecorder.Typed" submitted="#it.ChangeRecorder.Typed"/>
              <object name="hint"><Text value="Code"/></object><object name="shown"><Text align="left"/></object></object>
            """
        );
        Get<InputField>("it").Validator = (_, _, letter) => char.IsAsciiLetterOrDigit(letter) ? letter : '\0';
        void Type(string letters)
        {
            foreach (char letter in letters)
                test.World.Input.TypeCharacter(letter);
            test.Advance(0.04);
        }

        Type("x");
        new PointerDriver(test).Tap("it");
        Type("ab-c");
        test.World.Input.PressKey("Left");
        Type("<\b12345");
        Type("\r?");

        Assert.Equal("'a' 'ab' 'abc' 'ac' 'a1c' 'a12c' 'a123c' 'a123c'", HookRecorder.Drain());
        Assert.Equal("a123c", Get<Text>("shown").Value);
        Assert.Null(Scenes.FindByName("hint"));
        Assert.Null(Widgets.Selected);
        // what opens or closes now is no surprise
        Assert.InRange(Time.ExactReal - test.World.Widgets.ClickTime, 0, 0.05);
    }
}
