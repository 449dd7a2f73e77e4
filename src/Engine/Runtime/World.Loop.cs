namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Objects;

public sealed partial class World
{
    private double owedSeconds;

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
        Guard.Raise("network", Receiving);
        RunSteps();
        Hooks.StartFresh();
        Hooks.RunFrames();
        Expiries.Run();
        Routines.RunFrame();
        Calls.Run();
        Tweens.Run();
        Animations.Run();
        // start components created during this frame before their late-frame hooks run
        Hooks.StartFresh();
        Hooks.RunLateFrames();
        Visibility.Run();
        Routines.RunEndOfFrame();
        Mixer.Run(realSeconds);
    }

    /// <summary>
    /// Runs frames manually, by default one fixed step long. Leftover time carries over to the next call.
    /// </summary>
    public void Advance(double seconds, double frameSeconds = Clock.Step)
    {
        owedSeconds += seconds;
        for (; owedSeconds >= frameSeconds - Clock.Slack; owedSeconds -= frameSeconds)
            Frame(frameSeconds);
    }

    private void RunSteps()
    {
        while (Clock.BeginStep())
        {
            Hooks.StartFresh();
            Smoothing.BeginStep();
            Hooks.RunSteps();
            Contacts.Run();
            Routines.RunFixedStep();
            Clock.EndStep();
        }
    }
}
