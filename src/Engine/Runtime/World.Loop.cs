namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Objects;

public sealed partial class World
{
    private double leftoverSeconds;

    /// <summary>Raised each frame after input and before the fixed steps, to dispatch network messages.</summary>
    public event Action? Receiving;

    /// <summary>One frame. The order of its phases is what all game code relies on.</summary>
    public void Frame(double realSeconds)
    {
        if (IsPaused || HasQuit)
            return;
        Clock.BeginFrame(realSeconds);
        Input.BeginFrame();
        Scenes.Advance();
        Widgets.HandleInput();
        SafeCall.Raise("network", Receiving);
        RunSteps();
        Hooks.RunStarted();
        Hooks.RunFrames();
        Trees.Update();
        DelayedDestruction.Update();
        Routines.RunFrame();
        Calls.Update();
        Tweens.Update();
        Animations.Run();
        // start components created during this frame before their late-frame hooks run
        Hooks.RunStarted();
        Hooks.RunLateFrames();
        Visibility.Update();
        Routines.RunEndOfFrame();
        Mixer.Update(realSeconds);
    }

    /// <summary>
    /// Runs frames manually, by default one fixed step long. Leftover time carries over to the next call.
    /// </summary>
    public void Advance(double seconds, double frameSeconds = Clock.Step)
    {
        leftoverSeconds += seconds;
        for (; leftoverSeconds >= frameSeconds - Clock.Tolerance; leftoverSeconds -= frameSeconds)
            Frame(frameSeconds);
    }

    private void RunSteps()
    {
        while (Clock.TryBeginStep())
        {
            Hooks.RunStarted();
            Interpolator.BeginStep();
            Hooks.RunSteps();
            Contacts.Step();
            Routines.RunFixedStep();
            Clock.EndStep();
        }
    }
}
