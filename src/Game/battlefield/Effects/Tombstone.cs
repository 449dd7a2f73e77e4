namespace Marchwyn.Environment;

/// <summary>Marks where an army died.</summary>
public sealed class Tombstone : Component
{
    private const float Seconds = 6;

    private bool isOwnStone;
    private Animator tombStoneAnimator;

    public SpriteRenderer SpriteRenderer { get; set; }

    public void Init(Color targetSpriteColor, bool ownStone)
    {
        isOwnStone = ownStone;
        SpriteRenderer.Color = ArmyColors.OnUnits(targetSpriteColor);
        tombStoneAnimator.SetTrigger(ownStone ? "StartLoseAppear" : "StartAppear");
        CancelCalls(nameof(Deactivate));
        CallLater(nameof(Deactivate), Seconds);
    }

    /// <summary>Called by the stone's animation when it hits the ground.</summary>
    public void StartImpact()
    {
        // the pooled stone can outlive its arena
        if (isOwnStone)
            CameraShake.Instance.OrNull()?.ImpactShake();
        // there is no tutorial where only effects are shown
        if (TutorialController.Instance.OrNull()?.CurrentTutorialStep == TutorialSteps.IntroMatch)
            AudioLocator.GetAudio().PlaySound(SoundId.Drums, 2);
    }

    // the sounds that the animations call

    public void SoliderHitsGlassSound() => AudioLocator.GetAudio().PlaySound(SoundId.SoldierGlassCrack, 1);

    public void SoldierSqueakSound() => AudioLocator.GetAudio().PlaySound(SoundId.SoldierSqueak, 1);

    public void TombstoneImpactSound() => AudioLocator.GetAudio().PlaySound(SoundId.Drums, 1);

    protected override void Created() => tombStoneAnimator = Object.GetRequired<Animator>();

    private void Deactivate() => FXPool.Instance.FreePooledObject(Object);
}
