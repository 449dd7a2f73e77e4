namespace Marchwyn.ActiveSkills;

/// <summary>The shape by which swarms and attacks set a bomb off.</summary>
public sealed class BombTrigger : Component, IContactEntered
{
    private int tutorialIntroCounter;

    public BombImpactZone Bomb { get; set; }

    public void TriggerBombByTerrorGoat(int attackerId) => Bomb.TriggerBombByTerrorGoat(attackerId);

    public void ContactEntered(ContactShape other)
    {
        if (other.Get<WholeSwarmCollider>() is not { } whole)
            return;
        // in the intro the first contact is the army that drops the bomb
        if (TutorialController.Instance.CurrentTutorialStep == TutorialSteps.IntroMatch && ++tutorialIntroCounter == 1)
            return;
        if (!Bomb.IsBeingDroppedBy(whole.CurrentSwarmController))
            Bomb.TriggerBomb(0);
    }
}
