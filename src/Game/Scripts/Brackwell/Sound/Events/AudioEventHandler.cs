namespace Marchwyn.Brackwell.Sound;

using System.Reflection;

/// <summary>Turns the game's events into sounds and changes of music. There is one, for the whole run.</summary>
public sealed partial class AudioEventHandler : Component
{
    private static Audio AudioSystem => AudioLocator.GetAudio();
    private static bool IsInTutorial => TutorialController.Instance.IsInTutorial;
    private static bool IsInIntro => TutorialController.Instance.CurrentTutorialStep == TutorialSteps.IntroMatch;

    protected override void Enabled() => Listen(static (@event, handler) => @event.AddEventHandler(null, handler));

    protected override void Disabled() => Listen(static (@event, handler) => @event.RemoveEventHandler(null, handler));

    /// <summary>
    /// Each event is listed only once, by its handler, whose name is the event's with "Handle" before it.
    /// </summary>
    private void Listen(Action<EventInfo, Delegate> change)
    {
        foreach (var (owner, handler) in MatchFlowEvents.Concat(BattlefieldEvents).Concat(MenuEvents))
        {
            string name = handler.Method.Name["Handle".Length..];
            var @event = owner.GetEvent(name) ?? throw new MissingMemberException(owner.Name, name);
            change(@event, Delegate.CreateDelegate(@event.EventHandlerType!, this, handler.Method)); // all have a type
        }
    }

    private static bool IsOwn(int groupId) => groupId == Multiplayer.Client.LocalPlayer.Actor;

    private static bool IsOwnOrTutorial(int groupId) => IsInTutorial || IsOwn(groupId);

    private static void Play(SoundId sound) => AudioSystem.PlaySound(sound);

    private static void PlayIf(bool condition, SoundId sound)
    {
        if (condition)
            Play(sound);
    }

    private static void PlayOneOf(params ReadOnlySpan<SoundId> sounds) =>
        Play(sounds[RandomNumbers.Shared.Range(0, sounds.Length)]);
}
