namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Objects;

public sealed partial class World
{
    private double owedSeconds;

    /// <summary>Called at the start of each frame, before anything else: network messages are handed over here.</summary>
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
        // what has appeared during the frame is started before it sees the end of one
        Hooks.StartFresh();
        Hooks.RunLateFrames();
        Visibility.Run();
        Routines.RunEndOfFrame();
        Mixer.Run(realSeconds);
    }

    /// <summary>Drives the game by hand, in frames of one fixed step unless told otherwise. What is left of a frame counts next time.</summary>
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
