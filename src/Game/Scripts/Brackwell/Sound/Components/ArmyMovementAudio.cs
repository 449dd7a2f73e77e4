/*
 * Drives one looping sound source from two sides: static events of the armies, filtered by group
 * id, and FixedStep, which checks whether any swarm really advances. Both end in
 * PlaySpeedUpMovementAudioSequence or StopMarching, which flip isMarching and start one of three
 * volume tweens. The tweens write volume, distance writes volumeDistanceScale, and UpdateVolume
 * gives the source their product, so neither overwrites the other. Pitch is blended separately,
 * for the time of a split.
 */
namespace Marchwyn.Brackwell.Sound;

/// <summary>
/// An army's marching loop, which plays while the army makes headway and is quieter at a distance, and the local army's
/// answers to orders.
/// </summary>
public sealed class ArmyMovementAudio : Component
{
    private static readonly SoundId[] ArmyTapSounds =
    [
        SoundId.VikingTap01,
        SoundId.VikingTap02,
        SoundId.VikingTap03,
        SoundId.VikingTap04,
    ];

    /// <summary>An army that squeezes past a rock or is shoved about starts and stops for single steps.</summary>
    private const float ConfirmSeconds = 0.2f;

    private SoundSource audioSource;
    private SwarmGroupController? mySwarmGroupController;
    private float volumeDistanceScale = 1;
    private float volume = 1;
    private float lastArmyMovementResponseTime;
    private bool isMarching;

    /// <summary>How long the army has been doing the opposite of <see cref="isMarching"/>.</summary>
    private float changeSeconds;

    // handles, not tween ids: an id would stop the tweens of all armies
    private NumberTween swell;
    private NumberTween settle;
    private NumberTween fadeOut;
    private Tween? blendPitch;

    public void UpdateVolume() => audioSource.Volume = volume * volumeDistanceScale;

    public void SetVolume(float newVolume)
    {
        volume = newVolume;
        UpdateVolume();
    }

    public void SetPitch(float pitch) => audioSource.Pitch = pitch;

    public void BlendPitchTo(float newPitch, float time)
    {
        // Stopped first, or two tweens would write the pitch in turn; the new one starts from the
        // pitch reached so far.
        blendPitch?.Stop();
        blendPitch = Tweens.Number(audioSource.Pitch, newPitch, time, SetPitch, this);
    }

    public void CalculateVolumeDistanceScale(Vector3 playerPosition, Vector3 enemyPosition)
    {
        float armyDistance = Vector3.Distance(playerPosition, enemyPosition);
        // Falls in a straight line from 1 at no distance to 0 at the cutoff and beyond: with a
        // cutoff of 40, an army 10 away gets 0.75.
        volumeDistanceScale = Math.Clamp(1 - armyDistance / Balancing.Instance.ArmySoundCutoffDistance, 0, 1);
        UpdateVolume();
    }

    public void PlayLocalArmyMovementResponseSound()
    {
        if (Time.Now < lastArmyMovementResponseTime + Balancing.Instance.MinTimeBetweenArmyResponseSounds)
            return;
        lastArmyMovementResponseTime = Time.Now;
        if (RandomNumbers.Shared.Value > 0.5f)
            Player.Instance.CurrentNation.GetCurrentHero()?.PlayHeroMoveOrderSound();
        else
            AudioLocator.GetAudio().PlaySound(ArmyTapSounds[RandomNumbers.Shared.Range(0, ArmyTapSounds.Length)]);
    }

    public void PlaySpeedUpMovementAudioSequence()
    {
        // A new march starts at 0.5, while one under way goes on from its present volume, so a
        // repeated order makes no jump.
        SetVolume(isMarching ? volume : 0.5f);
        isMarching = true;
        // Starts the confirm time afresh, so an army that was just ordered to go has
        // ConfirmSeconds to get moving before FixedStep stops the sound.
        changeSeconds = 0;
        if (!audioSource.IsPlaying)
            audioSource.Play();
        ChangeVolume(swell, 1, 2);
    }

    protected override void Created()
    {
        swell = new NumberTween(this, SetVolume);
        settle = new NumberTween(this, SetVolume);
        fadeOut = new NumberTween(this, SetVolume);
        // Swell and settle form one chain: the volume rises to 1 in two seconds, then sinks to 0.5
        // in two more, where it stays until the next order or stop.
        swell.OnEnd(() => ChangeVolume(settle, 0.5f, 2));
        fadeOut.OnEnd(() => audioSource.Stop());
    }

    protected override void Started()
    {
        var audio = AudioLocator.GetAudio();
        audioSource = Object.Add<SoundSource>();
        audioSource.Group = audio.GetEffectAudioGroup();
        audioSource.Sound = audio.GetAudioClip(SoundId.Running);
        audioSource.Loops = true;
        audioSource.FadeOutSeconds = 0.15f;
        // Assigned last: while it is null IsThisArmy is false, so an event that comes before this
        // doesn't reach the missing audioSource.
        mySwarmGroupController = Get<SwarmGroupController>();
    }

    protected override void Enabled()
    {
        SwarmGroupController.OnNewSwarmGroupMoveOrder += HandleOnNewSwarmGroupMoveOrder;
        SwarmGroupController.OnSwarmCenterUpdated += HandleOnSwarmCenterUpdated;
        SwarmGroupController.OnGroupSplitEnded += HandleOnGroupSplitEnded;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        ActiveSkillSplit.OnGroupSplitStarted += HandleOnGroupSplitStarted;
        SwarmController.OnWholeSwarmGroupStopped += HandleOnWholeSwarmGroupStopped;
    }

    protected override void Disabled()
    {
        // The events are static and would go on calling a disabled component, and hold on to it,
        // if a handler stayed subscribed.
        SwarmGroupController.OnNewSwarmGroupMoveOrder -= HandleOnNewSwarmGroupMoveOrder;
        SwarmGroupController.OnSwarmCenterUpdated -= HandleOnSwarmCenterUpdated;
        SwarmGroupController.OnGroupSplitEnded -= HandleOnGroupSplitEnded;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        ActiveSkillSplit.OnGroupSplitStarted -= HandleOnGroupSplitStarted;
        SwarmController.OnWholeSwarmGroupStopped -= HandleOnWholeSwarmGroupStopped;
        isMarching = false;
    }

    protected override void FixedStep()
    {
        if (!mySwarmGroupController.Exists())
            return;
        bool isAdvancing = mySwarmGroupController.GetSwarms().Exists(static swarm => swarm.IsAdvancing);
        // Counts only unbroken time: a single step in which the army does what isMarching says
        // sets it back to 0, so a shove of 0.1 seconds changes nothing.
        changeSeconds = isAdvancing == isMarching ? 0 : changeSeconds + Time.Step;
        if (changeSeconds < ConfirmSeconds)
            return;
        if (isAdvancing)
            PlaySpeedUpMovementAudioSequence();
        else
            StopMarching();
    }

    private bool IsThisArmy(int groupId) =>
        mySwarmGroupController.Exists() && mySwarmGroupController.GetGroupID() == groupId;

    private void ChangeVolume(NumberTween tween, float to, float seconds)
    {
        // All three write the same volume, so one at most may run; a fadeOut left over would also
        // stop the source in the middle of a new march.
        swell.Stop();
        settle.Stop();
        fadeOut.Stop();
        tween.Play(volume, to, seconds);
    }

    private void HandleOnNewSwarmGroupMoveOrder(int groupId, Vector3 targetPoint)
    {
        if (!IsThisArmy(groupId))
            return;

        // only the player's own march swells at every order, which sets it apart from the others
        bool isOwn = groupId == Multiplayer.Client.LocalPlayer.Actor;
        if (isOwn || !isMarching)
            PlaySpeedUpMovementAudioSequence();
        if (isOwn)
            PlayLocalArmyMovementResponseSound();
    }

    private void HandleOnSwarmCenterUpdated(int groupId, Vector3 center)
    {
        var localArmy = SwarmGroupController.Instance;
        // The local army skips this and keeps its scale, which starts at 1; the others are scaled
        // by their distance from the listener.
        if (!IsThisArmy(groupId) || !localArmy.Exists() || localArmy == mySwarmGroupController)
            return;
        // a beaten player hears what he watches
        var listener = localArmy.IsAlive() ? localArmy.GetGroupCenter() : CameraController.Instance.Focus;
        CalculateVolumeDistanceScale(listener, center);
    }

    private void HandleOnGroupSplitStarted(int groupId)
    {
        if (IsThisArmy(groupId))
            BlendPitchTo(Balancing.Instance.SplitWalkSoundPitch, 0.5f);
    }

    private void HandleOnGroupSplitEnded(int groupId)
    {
        if (IsThisArmy(groupId))
            BlendPitchTo(1, 0.5f);
    }

    // a fallen army's split never ends
    private void HandleOnPlayerKilled(
        int victimId,
        int killerId,
        bool victimWasPlayer,
        SwarmController.HitByType hitByType
    ) => HandleOnGroupSplitEnded(victimId);

    private void HandleOnWholeSwarmGroupStopped(int groupId)
    {
        if (IsThisArmy(groupId) && isMarching)
            StopMarching();
    }

    private void StopMarching()
    {
        isMarching = false;
        // Lowers the loop to 0.5 in half a second; only then does fadeOut's end handler stop the
        // source.
        ChangeVolume(fadeOut, 0.5f, 0.5f);
    }
}
