/*
 * Listens to both damage events of SwarmGroupController while enabled, and turns the first one
 * that concerns its two swarms into a text. Both handlers end in Show, which filters by pair,
 * fills the label, activates the canvas and schedules Hide. Init has to name the pair before the
 * fight, or nothing matches.
 */
namespace Marchwyn.UI;

/// <summary>Shows, once per activation, the soldiers won or lost in a fight between two given swarms.</summary>
public sealed class UIDamageFeedback : Component
{
    private const float ShownSeconds = 2;

    private int swarmID1;
    private int swarmID2;
    private bool playedOnce;

    /// <summary>Holds both texts.</summary>
    public SceneObject GoFeedbackCanvas { get; set; }
    public Animator AnimatorDamageDealed { get; set; }
    public Animator AnimatorDamageTaken { get; set; }
    public Text TextDamgeDealed { get; set; }
    public Text TextDamgeTaken { get; set; }

    [PublicAPI]
    public void Init(int swarm1, int swarm2) => (swarmID1, swarmID2) = (swarm1, swarm2);

    public void HandleOnSwarmDealDamage(SwarmController swarm, SwarmController otherSwarm, int dmg) =>
        Show(swarm, otherSwarm, TextDamgeDealed, AnimatorDamageDealed, $"+{dmg}");

    public void HandleOnSwarmReceiveDamage(SwarmController swarm, SwarmController otherSwarm, int dmg) =>
        Show(swarm, otherSwarm, TextDamgeTaken, AnimatorDamageTaken, $"-{dmg}");

    protected override void Enabled()
    {
        // Allows one more showing; the ids stay as Init last set them.
        playedOnce = false;
        SwarmGroupController.OnSwarmDealDamage += HandleOnSwarmDealDamage;
        SwarmGroupController.OnSwarmReceiveDamage += HandleOnSwarmReceiveDamage;
    }

    protected override void Disabled()
    {
        SwarmGroupController.OnSwarmDealDamage -= HandleOnSwarmDealDamage;
        SwarmGroupController.OnSwarmReceiveDamage -= HandleOnSwarmReceiveDamage;
    }

    private void Show(SwarmController swarm, SwarmController otherSwarm, Text label, Animator animator, string text)
    {
        // Checked ahead of the pair, so with the setting off an event from any fight also hides a
        // text that is still up.
        if (!SwarmsController.Instance.ShowFightDamageFeedback)
        {
            Hide();
            return;
        }
        var pair = (swarm.GetSwarmId(), otherSwarm.GetSwarmId());
        // The pair counts in either order: after Init(3, 7), both 3 against 7 and 7 against 3
        // pass, while 3 against 5 leaves the single showing unused.
        if (playedOnce || (pair != (swarmID1, swarmID2) && pair != (swarmID2, swarmID1)))
            return;
        playedOnce = true;
        label.Value = text;
        GoFeedbackCanvas.SetActive(true);
        if (animator.IsInitialised)
            animator.SetTrigger("StartAppear");
        CallLater(nameof(Hide), ShownSeconds);
    }

    private void Hide() => GoFeedbackCanvas.SetActive(false);
}
