/*
 * Checks tweens, sequences, paths and typed text against numbers worked out by hand. A test starts
 * a tween, advances the world, and compares the value or the object's position and scale; tweens
 * move in frames, so nothing changes between Play and the next frame. Linear easing is set where a
 * value in mid-course is checked, since progress is then elapsed time divided by duration.
 * Callbacks append to a string or counter, which shows whether and how often they came.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Tweening;
using Marchwyn.Engine.UI;
using Xunit;

public class TweenTests
{
    [Fact]
    public void A_number_tween_is_played_again_without_allocating()
    {
        using var test = new TestWorld();
        float value = -1;
        var tween = new NumberTween(null, number => value = number);
        // A NumberTween does nothing until Play is called, so the value is still -1 after a
        // second.
        test.Advance(1);
        Assert.Equal(-1, value);
        tween.Play(0, 10, 0.4f).Ease(Ease.Linear);
        test.Advance(0.2);
        Assert.Equal(5, value, 0.01);

        float first = 0,
            beforeItsFrame = 0;
        long bytes = Garbage.Measure(() =>
        {
            tween.Play(value, 1, 0.4f);
            test.Advance(1);
            first = value;
            tween.Play(20, 30, 0.4f);
            // Play itself doesn't write the value: it is still the 1 of the previous run until a
            // frame has passed.
            beforeItsFrame = value;
            test.Advance(1);
        });

        Assert.Equal(0, bytes);
        Assert.Equal((1, 1, 30), (first, beforeItsFrame, value));
    }

    [Fact]
    public void Endless_tweens_go_on_after_months()
    {
        using var test = new TestWorld();
        float value = 0;
        var tween = Tweens.Number(0, 1, 1, number => value = number).Ease(Ease.Linear).Loop();
        // One second at this speed is 8,640,000 s of tween time, a hundred days. Single precision
        // has steps of a whole second there, so a time kept that way would swallow the frames of
        // 0.01 s that follow.
        tween.Speed = 100 * 86400;
        test.Advance(1);
        tween.Speed = 1;
        for (int i = 0; i < 100; i++)
        {
            float before = value;
            test.World.Frame(0.01);
            // Adding 1 and taking the remainder evens out the jump at the end of a round: from
            // 0.995 to 0.005 gives 0.01 as well.
            Assert.Equal(0.01, (value - before + 1) % 1, 0.001);
        }
    }

    [Fact]
    public void A_tween_may_begin_anew_at_its_own_end()
    {
        using var test = new TestWorld();
        var ends = new List<int>();
        var tween = Tweens.Number(0, 1, 0.4f, static _ => { });
        tween.OnEnd(() =>
        {
            ends.Add(Time.FrameCount);
            tween.Restart();
        });
        test.Advance(1.2);
        // 0.4 s are 10 frames. The new run counts from the frame in which the old one ended, so no
        // frame is lost between rounds.
        Assert.Equal([10, 20, 30], ends);
    }

    [Fact]
    public void A_tween_reads_its_start_after_the_delay_and_runs_on_while_its_object_is_inactive()
    {
        using var test = new TestWorld();
        var obj = new SceneObject("thing");
        string events = "";
        obj.MoveTo(new Vector3(10, 0, 0), 1)
            .Ease(Ease.Linear)
            .Delay(1)
            .OnStart(() => events += "start ")
            .OnEnd(() => events += "end");
        // Set after the tween is created but before its delay is over, so the move has to set out
        // from here. At 1.48 s it has run for 0.48 s, which puts X at 4.8, although the object is
        // inactive.
        obj.Position = new Vector3(0, 0, 4);
        obj.SetActive(false);
        test.Advance(1.48);
        Assert.Equal("start ", events);
        Assert.Equal(4.8f, obj.Position.X, 0.01f);
        test.Advance(0.6);
        Assert.Equal((new Vector3(10, 0, 0), "start end"), (obj.Position, events));
    }

    [Fact]
    public void Stopping_leaves_the_value_and_completing_jumps_to_the_end()
    {
        using var test = new TestWorld();
        var obj = new SceneObject("thing");
        int ends = 0;
        obj.ScaleTo(3, 1).OnEnd(() => ends++).WithId("grow");
        test.Advance(0.5);
        // Stopping by id leaves the scale where it is and doesn't call OnEnd. Stopping by object
        // with complete set goes straight to the final scale and does call it.
        Tweens.Stop("grow");
        var halfWay = obj.LocalScale;
        test.Advance(1);
        Assert.Equal((halfWay, 0), (obj.LocalScale, ends));

        obj.ScaleTo(3, 1).OnEnd(() => ends++);
        Tweens.Stop(obj, complete: true);
        Assert.Equal((new Vector3(3), 1), (obj.LocalScale, ends));
    }

    [Fact]
    public void A_sequence_runs_its_parts_in_time_and_can_loop()
    {
        using var test = new TestWorld();
        var obj = new SceneObject("thing");
        string events = "";
        // The moves take the first and the second second, with the call between them; the scaling
        // lies across both, from 0.5 to 1.5 s. One round is thus 2 s, and Loop(2) means two rounds
        // in all.
        var line = Tweens
            .Sequence()
            .Append(obj.MoveAxisTo(0, 10, 1).Ease(Ease.Linear))
            .AppendCall(() => events += "turn ")
            .Append(obj.MoveAxisTo(0, 0, 1).Ease(Ease.Linear))
            .Insert(0.5f, obj.ScaleTo(2, 1).Ease(Ease.Linear));
        line.Loop(2).OnEnd(() => events += "end");

        test.Advance(1);
        Assert.Equal((10f, 1.5f), (MathF.Round(obj.Position.X, 3), MathF.Round(obj.LocalScale.X, 3)));
        test.Advance(0.52);
        Assert.Equal((4.8f, 2f), (MathF.Round(obj.Position.X, 3), obj.LocalScale.X));
        // 2.28 s in all, so 0.28 s into the second round: X is 2.8, and the scale is back at 1
        // because its part hasn't begun again.
        test.Advance(0.76);
        Assert.Equal((2.8f, 1f), (MathF.Round(obj.Position.X, 3), obj.LocalScale.X));
        test.Advance(2);
        Assert.Equal(("turn turn end", 0f), (events, obj.Position.X));
    }

    [Fact]
    public void There_and_back_takes_a_sequence_through_the_same_places()
    {
        using var test = new TestWorld();
        var obj = new SceneObject("thing");
        Tweens
            .Sequence()
            .Append(obj.MoveAxisTo(0, 10, 1).Ease(Ease.Linear))
            .Append(obj.MoveAxisTo(0, 30, 1).Ease(Ease.Linear))
            .Loop(-1, pingPong: true);
        // Positions at half-second steps: two seconds there, two back, then on again. On the way
        // back the second part must return to 10, where it set out, before the first one leads to
        // 0.
        foreach (float expected in (float[])[5, 10, 20, 30, 20, 10, 5, 0, 5])
        {
            test.Advance(0.5);
            // frames of 0.04 s don't meet the half seconds exactly
            Assert.Equal(expected, obj.Position.X, 0.9f);
        }
    }

    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(0.3f, false)]
    public void Punch_and_shake_move_a_thing_and_end_where_it_stood(float seconds, bool punch)
    {
        using var test = new TestWorld();
        var obj = new SceneObject("thing") { LocalPosition = new Vector3(1, 2, 3) };
        _ = punch ? obj.PunchPosition(new Vector3(0, 2, 0), seconds) : obj.ShakePosition(new Vector3(2), seconds);
        test.Advance(0.12);
        // 0.12 s is well within the 0.3 s of the movement. At the end the position must be exactly
        // the old one, with no rest of the swing left.
        Assert.True(Vector3.Distance(obj.Position, new Vector3(1, 2, 3)) > 0.1f);
        test.Advance(seconds);
        Assert.Equal(new Vector3(1, 2, 3), obj.Position);
    }

    [Fact]
    public void A_path_is_walked_evenly_through_its_points()
    {
        var path = new CatmullRomPath(Vector3.Zero, [new Vector3(10, 0, 0), new Vector3(10, 0, 10)]);
        Assert.Equal((Vector3.Zero, new Vector3(10, 0, 10)), (path.Evaluate(0), path.Evaluate(1)));
        float shortest = float.MaxValue,
            longest = 0;
        // Adding 0.05 repeatedly isn't exact, so the limit lies a little below 1 to avoid an extra
        // step beyond the end. Equal fractions must cover nearly equal distances, also round the
        // bend.
        for (float fraction = 0; fraction < 0.999f; fraction += 0.05f)
        {
            float step = Vector3.Distance(path.Evaluate(fraction), path.Evaluate(fraction + 0.05f));
            (shortest, longest) = (Math.Min(shortest, step), Math.Max(longest, step));
        }
        Assert.True(longest < shortest * 1.1f);
    }

    [Fact]
    public void Typing_never_shows_half_a_tag()
    {
        using var test = new TestWorld();
        string shown = "";
        Tweens.Typing(null, text => shown = text, "a<b>bc</b> < 5", 0.8f);
        // Tags don't count as characters, and a lone < does, which makes 7. After 0.24 of 0.8 s,
        // 30 % or 2.1 of them are due, so a and b are shown and the open tag is closed.
        test.Advance(0.24);
        Assert.Equal("a<b>b</b>", shown);
        test.Advance(0.6);
        Assert.Equal("a<b>bc</b> < 5", shown);
    }

    [Fact]
    public void A_tween_of_a_destroyed_target_ends_in_silence()
    {
        using var test = new TestWorld();
        var obj = new SceneObject("thing");
        int ends = 0;
        var tween = obj.ScaleTo(2, 0.1f).OnEnd(() => ends++);
        obj.Destroy();
        test.Advance(1);
        // The tween counts as done, but OnEnd isn't called, so callbacks needn't expect a
        // destroyed target.
        Assert.Equal((true, 0), (tween.IsDone, ends));
    }
}
