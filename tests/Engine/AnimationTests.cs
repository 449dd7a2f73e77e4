/*
 * Checks animators, flip books, particle systems and clip screens by letting simulated time pass
 * in a TestWorld. The world comes first in each test, with the content files that it needs as
 * strings; then objects are created, and test.Advance moves the time on in frames of 0.04 seconds
 * unless told otherwise. The tests compare states, values and the order of events after chosen
 * moments, so their numbers depend on the lengths written in the XML.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Xunit;

public class AnimationTests
{
    /// <summary>
    /// The clip "up" calls Swap by its name in the XML, so renaming the method here breaks the
    /// event there.
    /// </summary>
    private sealed class Badge : Component
    {
        public int Swaps { get; private set; }

        public void Swap() => Swaps++;
    }

    /// <summary>
    /// One clip of a second scales the icon from 1 to 3 and calls Swap halfway. Open can be reached
    /// only from Idle, and Up falls back to Idle when its clip is over. The mistake tests count on
    /// the line breaks of the first file, because their messages name its lines.
    /// </summary>
    private static readonly (string, string)[] Files =
    [
        (
            "animations/Badge.xml",
            """
            <animation>
              <clips>
                <clip name="up" seconds="1">
                  <tracks><track path="icon" property="scale"><keys><key at="0" value="1"/><key at="1" value="3" ease="linear"/></keys></track></tracks>
                  <events><event at="0.5" method="Swap"/></events>
                </clip>
              </clips>
              <states><state name="Idle"/><state name="Up" clip="up"/><state name="Open"/></states>
              <transitions>
                <transition to="Up" on="StartLevelUp"/>
                <transition from="Up" to="Idle" isAfterClip="true"/>
                <transition from="Idle" to="Open" when="isOpen"/>
                <transition from="Open" to="Idle" when="!isOpen"/>
              </transitions>
            </animation>
            """
        ),
        (
            "templates/Badge.xml",
            """
            <template><object name="badge"><Animator animations="Badge"/><Badge/><object name="icon"/></object></template>
            """
        ),
    ];

    [Fact]
    public void Triggers_and_booleans_lead_from_state_to_state()
    {
        using var test = new TestWorld(Files);
        var badge = Templates.Create("Badge");
        var animator = badge.GetRequired<Animator>();
        string events = "";
        animator.StateEntered += name => events += "+" + name;
        animator.StateExited += name => events += "-" + name;

        animator.SetTrigger("StartLevelUp");
        // After 0.52 of the clip's second the event at 0.5 has fired once, and the linear scale is
        // 1 + 2 * 0.52 = 2.04.
        test.Advance(0.52);
        Assert.Equal(("Up", 1), (animator.StateName, badge.GetRequired<Badge>().Swaps));
        Assert.Equal(2.04f, badge.Child("icon")!.LocalScale.X, 0.001f);
        // Up has no transition for isOpen, so the boolean has to wait. The clip ends within the
        // next 0.6 seconds, the animator goes back to Idle, and from there the boolean, still set,
        // leads on to Open. A state's exit is told before the next one's entry.
        animator.SetBool("isOpen", true);
        test.Advance(0.6);
        Assert.Equal(
            ("Open", "-Idle+Up-Up+Idle-Idle+Open", 1),
            (animator.StateName, events, badge.GetRequired<Badge>().Swaps)
        );
    }

    /// <summary>
    /// Each case swaps one piece of text in the animation file for a wrong one. The expected
    /// message starts with the line of the mistake, such as 12 for the transition to Open, and for
    /// a wrong name it offers a similar one that exists.
    /// </summary>
    [Theory]
    [InlineData(
        "property=\"scale\"",
        "property=\"size\"",
        "4: property is \"size\", expected position, rotation, scale, active or "
    )]
    [InlineData("value=\"3\"", "value=\"3 4\"", "4: value is \"3 4\", expected three numbers")]
    [InlineData("clip=\"up\"", "clip=\"Up\"", "8: there is no clip 'Up', expected a name such as 'up'")]
    [InlineData("to=\"Open\"", "to=\"Opne\"", "12: there is no state 'Opne', expected a name such as 'Open'")]
    public void A_mistake_in_an_animation_is_told_with_its_line_when_the_file_is_read(
        string right,
        string wrong,
        string expected
    )
    {
        // Finding the template is enough to throw, so a broken animation shows up before any
        // object is created from it.
        using var test = new TestWorld(("animations/Badge.xml", Files[0].Item2.Replace(right, wrong)), Files[1]);
        Assert.StartsWith(
            "content/animations/Badge.xml:" + expected,
            Assert.Throws<ContentException>(() => Templates.Find("Badge")).Message
        );
    }

    /// <summary>
    /// Changes the state from within a clip's event, while the animator is still busy with that
    /// clip.
    /// </summary>
    private sealed class Lamp : Component
    {
        public void Burst() => Object.GetRequired<Animator>().Play("Dark");
    }

    /// <summary>
    /// The event lies at 0.4, exactly where the clip starts over. There is no transition, so only
    /// Burst leads out of Burning. If the old clip still wrote its tracks after the call, it would
    /// switch on the light that Dark has just switched off.
    /// </summary>
    [Fact]
    public void A_looping_clip_whose_call_leads_to_another_state_leaves_nothing_behind()
    {
        using var test = new TestWorld(
            (
                "templates/Lamp.xml",
                """
                <template><object><Animator animations="Lamp"/><Lamp/><object name="light"/></object></template>
                """
            ),
            (
                "animations/Lamp.xml",
                """
                <animation>
                  <clips>
                    <clip name="burn" seconds="0.4" isLooping="true">
                      <tracks><track path="light" property="active"><keys><key at="0" value="true"/><key at="0.2" value="true"/></keys></track></tracks>
                      <events><event at="0.4" method="Burst"/></events>
                    </clip>
                    <clip name="dark"><tracks><track path="light" property="active"><keys><key at="0" value="false"/></keys></track></tracks></clip>
                  </clips>
                  <states><state name="Burning" clip="burn"/><state name="Dark" clip="dark"/></states>
                </animation>
                """
            )
        );
        var lamp = Templates.Create("Lamp");
        test.Advance(0.36);
        Assert.True(lamp.Child("light")!.IsActive);
        // Time goes from 0.36 to 0.56, past the end of the clip at 0.4.
        test.Advance(0.2);
        Assert.False(lamp.Child("light")!.IsActive);
    }

    [Fact]
    public void Hiding_a_thing_restarts_its_state_machine()
    {
        using var test = new TestWorld(Files);
        var badge = Templates.Create("Badge");
        var animator = badge.GetRequired<Animator>();
        animator.Play("Up");
        badge.SetActive(false);
        // The trigger comes while the badge is hidden. It must be forgotten like the state Up, or
        // the badge would show Up instead of Idle when it returns.
        animator.SetTrigger("StartLevelUp");
        Assert.False(animator.IsInitialised);
        badge.SetActive(true);
        test.Advance(0.04);
        Assert.Equal((true, "Idle"), (animator.IsInitialised, animator.StateName));
    }

    /// <summary>
    /// Pictures change at 0.1 and 0.2 seconds, and the book ends at 0.3. The first picture is not
    /// told as a change, so the log starts with 1.
    /// </summary>
    [Fact]
    public void A_flip_book_tells_of_each_picture_and_of_its_end()
    {
        using var test = new TestWorld();
        var obj = new SceneObject("soldier");
        var renderer = obj.Add<SpriteRenderer>();
        var book = obj.Add<FlipBook>();
        string events = "";
        book.FrameChanged += frame => events += frame;
        book.Finished += () => events += "end";
        var frames = Enumerable.Range(0, 3).Select(i => new Sprite($"f{i}", new(10))).ToList();
        book.Play(frames, loop: false, frameSeconds: 0.1f);
        test.Advance(0.24);
        Assert.Equal(("12", frames[2]), (events, renderer.Sprite));
        test.Advance(0.2);
        Assert.Equal("12end", events);
    }

    [Fact]
    public void Particles_end_by_themselves_and_start_again_with_their_object()
    {
        using var test = new TestWorld();
        // The object starts inactive, so that the system has all its settings before it begins to
        // emit.
        var particles = new SceneObject("smoke", active: false).Add<ParticleSystem>();
        (particles.Burst, particles.Rate, particles.Seconds, particles.Life) = (
            5,
            10,
            0.5f,
            new FloatRange(0.2f, 0.4f)
        );
        particles.Sprites.Add(new Sprite("puff", new(10)));
        int ends = 0;
        particles.Done += () => ends++;

        particles.Object.SetActive(true);
        // Emission stops at 0.5, and a particle lives for 0.2 to 0.4 seconds. So some are left at
        // 0.6, and the last is gone by 0.9, before the second check at 1.0. Done is raised once,
        // for the whole system and not for each particle.
        test.Advance(0.6);
        Assert.True(particles.IsAlive);
        test.Advance(0.4);
        Assert.Equal((false, 1), (particles.IsAlive, ends));
        particles.Object.SetActive(false);
        particles.Object.SetActive(true);
        test.Advance(0.1);
        Assert.True(particles.IsAlive);
    }

    /// <summary>
    /// The 31 frames add up to 620,000 seconds, a little more than the 604,800 of a week. A float
    /// of that size moves in steps of 0.0625, so adding frames of 0.01 to it would change nothing,
    /// and a system that kept its time that way would stand still.
    /// </summary>
    [Fact]
    public void Repeated_bursts_go_on_in_a_game_that_has_been_open_for_a_week()
    {
        using var test = new TestWorld();
        var particles = new SceneObject("smoke", active: false).Add<ParticleSystem>();
        (particles.Burst, particles.Seconds, particles.Life) = (1, 1, new FloatRange(2, 2));
        particles.IsLooping = true;
        particles.Sprites.Add(new Sprite("puff", new(10)));
        particles.Object.SetActive(true);
        Time.Scale = 100_000;
        for (int frame = 0; frame < 31; frame++)
            test.World.Frame(0.2); // more than five hours
        Time.Scale = 1;

        particles.IsEmitting = false;
        // A particle lives for exactly 2 seconds, so without new ones nothing is left after 2.2.
        test.Advance(2.2, 0.01);
        Assert.False(particles.IsAlive);
        particles.IsEmitting = true;
        // The loop is a second long, so 1.2 seconds contain at least one new burst, whose particle
        // is still alive at the check.
        test.Advance(1.2, 0.01);
        particles.IsEmitting = false;
        Assert.True(particles.IsAlive);
    }

    [Fact]
    public void A_clip_plays_in_its_place_pauses_and_tells_of_its_end()
    {
        using var test = new TestWorld([
            .. Files,
            (
                "animations/Show.xml",
                """
                <animation><clips><clip name="show" seconds="1"/></clips><states><state name="Show" clip="show"/></states></animation>
                """
            ),
            (
                "templates/Show.xml",
                """<template><object name="show"><Animator animations="Show"/></object></template>"""
            ),
        ]);
        var screen = new SceneObject("screen").Add<ClipScreen>();
        int ends = 0;
        screen.Ended += () => ends++;
        // An unknown name doesn't throw. It leaves the screen idle and raises no Ended, since ends
        // is still 0 further down.
        screen.Play("Nothing");
        Assert.False(screen.IsPlaying);

        screen.Play("Show");
        test.Advance(0.52);
        screen.Pause();
        // The pause is longer than the rest of the clip, so a clip that went on secretly would
        // have ended here. After Resume it needs only the missing 0.48 seconds.
        test.Advance(2);
        Assert.Equal((0, false), (ends, screen.IsPlaying));
        screen.Resume();
        test.Advance(0.6);
        Assert.Equal((1, false), (ends, screen.IsPlaying));
        // Stop also has to take away what Play put under the screen, even after the clip has
        // ended.
        screen.Stop();
        Assert.Equal(0, screen.Object.ChildCount);
    }
}
