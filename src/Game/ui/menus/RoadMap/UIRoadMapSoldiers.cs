/*
 * Runs two endless routines side by side, one for the duel and one for the dragon's wings. Enabled
 * starts both, after stopping earlier ones so that blows and frames don't come twice as often.
 * Neither routine depends on the other.
 */
namespace Marchwyn.UI;

/// <summary>Animates the map's two duelling soldiers and its dragon.</summary>
public sealed class UIRoadMapSoldiers : Component
{
    private const float FightSpeed = 1.4f;
    private const float BlowSeconds = 0.2f;
    private const float WingSeconds = 0.1f;

    public Animator LeftSoldierAnimator { get; set; }
    public Animator RightSoldierAnimator { get; set; }
    public SpriteRenderer DragonSpriteRenderer { get; set; }

    /// <summary>The unit whose flight the dragon shows.</summary>
    public string DragonUnit { get; set; } = "dragon";

    private List<Sprite> DragonWingSprites => World.Current.Sprites.Frames(DragonUnit, "running");

    public IEnumerator<Wait> PlayFightAnimation()
    {
        LeftSoldierAnimator.Speed = RightSoldierAnimator.Speed = FightSpeed;
        while (true)
        {
            // The right soldier strikes first and the left one 0.2 seconds later, so each strikes
            // every 0.4 seconds.
            RightSoldierAnimator.SetTrigger("StartAttackLeft");
            yield return Wait.Seconds(BlowSeconds);
            LeftSoldierAnimator.SetTrigger("StartAttackRight");
            yield return Wait.Seconds(BlowSeconds);
        }
    }

    public IEnumerator<Wait> PlayDragonAnimation()
    {
        var wings = DragonWingSprites;
        // The index wraps round: three frames run 0, 1, 2, 0. With no frames the routine ends at
        // once, which also avoids a division by zero.
        for (int i = 0; wings.Count > 0; i = (i + 1) % wings.Count)
        {
            DragonSpriteRenderer.Sprite = wings[i];
            yield return Wait.Seconds(WingSeconds);
        }
    }

    protected override void Enabled()
    {
        StopRoutines();
        StartRoutine(PlayFightAnimation());
        StartRoutine(PlayDragonAnimation());
    }
}
