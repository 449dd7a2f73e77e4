/*
 * Checks the components that play a sound when a button is clicked or when an animator changes its
 * state. xUnit creates the class anew for each case, so each has its own GameWorld, which Dispose
 * ends. What was heard is read from the play times in the sound table.
 */
namespace Marchwyn.Tests.Game.Sound;

using Marchwyn.Brackwell.Sound;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.UI;
using Xunit;

/// <summary>The sounds that content attaches to objects.</summary>
public sealed class ComponentSoundTests : IDisposable
{
    private readonly GameWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_control_answers_a_click_with_its_own_sound_or_with_the_usual_one()
    {
        var canvas = world.Add<Canvas>();
        canvas.Order = 100;
        var button = Templates.Create("BlueButton", parent: canvas.Object);

        Assert.Equal([SoundId.Button], Click());

        var own = button.Add<PlaySoundOnButtonClick>();
        (own.Sound, own.Delay) = (SoundId.PayCoins, 0.5f);
        // The own sound replaces the usual one, and its delay of 0.5 keeps it out of the click. It
        // is heard in the 0.6 seconds that follow.
        Assert.Equal([], Click());
        world.Advance(0.6);
        Assert.Equal(Time.Now, Heard.LastTime(SoundId.PayCoins) ?? 0, 0.15f);

        own.Destroy();
        // With a single entry the random choice is certain.
        button.Add<PlayRandomSoundOnButtonClick>().Sounds = [new() { Id = SoundId.Cheer2, Delay = 9 }];
        Assert.Equal([SoundId.Cheer2], Click());

        button.GetRequired<Button>().IsInteractable = false;
        Assert.Equal([SoundId.ButtonDisabled], Click());

        // Gives the sounds that were played after the tap began. The second before it sets earlier
        // sounds apart from this click, and a sound without a play time drops out because null >
        // start is false.
        SoundId[] Click()
        {
            world.Advance(1);
            float start = Time.Now;
            MenuWorld.Tap(button, () => world.Advance());
            return [.. Enum.GetValues<SoundId>().Where(id => Heard.LastTime(id) > start)];
        }
    }

    /// <summary>
    /// The trigger leads from Appearing to Idle, so entering Idle and leaving Appearing sound, and
    /// leaving Idle does not.
    /// </summary>
    [Theory]
    [InlineData(PlaySoundOnAnimatorState.StateEvent.StateEnter, "Idle", true)]
    [InlineData(PlaySoundOnAnimatorState.StateEvent.StateExit, "Idle", false)]
    [InlineData(PlaySoundOnAnimatorState.StateEvent.StateExit, "Appearing", true)]
    public void An_animation_sounds_when_it_reaches_or_leaves_a_state(
        PlaySoundOnAnimatorState.StateEvent stateEvent,
        string state,
        bool isHeard
    )
    {
        world.Advance();
        var animator = LogoAnimationCanvas.Instance.Animator;
        var sound = animator.Object.Add<PlaySoundOnAnimatorState>();
        (sound.Event, sound.State, sound.Sounds) = (stateEvent, state, [new() { Id = SoundId.LogoAppear }]);
        world.Advance();
        // Adding the component in the middle of a state plays nothing; it takes a change of state.
        Assert.Null(Heard.LastTime(SoundId.LogoAppear));

        animator.SetTrigger("StartIdle");
        world.Advance();

        Assert.Equal(isHeard, Heard.LastTime(SoundId.LogoAppear) is not null);
    }
}
