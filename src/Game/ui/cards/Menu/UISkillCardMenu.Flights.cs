/*
 * Runs each flight as a routine that queues itself in the flights list and waits until it is first
 * and no feedback popup is busy. An upgrade then plays the reveal, the card flies to its widget,
 * and Land shows the impact. The tap blocker stays on until the list is empty. Disabling the
 * screen calls EndAllFlights, which clears the queue and reports the flights that were left.
 */
namespace Marchwyn.UI;

// The flight of an upgraded or repaired card to its place. It only shows what has been booked and saved already.
public sealed partial class UISkillCardMenu
{
    private const float RepairDelaySeconds = 0.5f;
    private const float FlightSeconds = 0.7f;
    private const float FlightScaleSeconds = 0.3f;
    private const float QuakeSeconds = 0.35f;

    private static readonly Vector3 Quake = new(0, -16, 0);

    public static event Action? OnSkillCardFlyingAnimationStarted;

    /// <summary>Raised once for every flight, also for one that is cut short.</summary>
    public static event Action? OnSkillCardFlyingAnimationFinished;

    // in the order in which they play
    private readonly List<Flight> flights = [];
    private Tween? quake;

    public SceneObject GambleWinAnimationTapBlockerObject { get; set; }
    public Template UiFlyingSkillCardTemplate { get; set; }
    public CardUpgradeReveal UpgradeReveal { get; set; }
    public Template LandingFx { get; set; }

    /// <summary>The parent of the flying cards and their effects.</summary>
    public SceneObject FlightLayer { get; set; }

    /// <summary>What shakes when an upgraded card lands.</summary>
    public SceneObject Board { get; set; }

    /// <summary>
    /// Source and target are the same card here, so there is no reveal, no count in flight and no
    /// quake.
    /// </summary>
    public void PlaySkillRepairFinishAnimation(ActiveSkillData activeSkillData) =>
        StartRoutine(PlaySkillCardFlyAnimation(activeSkillData, activeSkillData, addCard: false));

    private void HandleOnUpgradeFinished(ActiveSkillData currentSkillData, ActiveSkillData targetSkillData) =>
        StartRoutine(PlaySkillCardFlyAnimation(currentSkillData, targetSkillData, addCard: true));

    // a level-up rebuilds the rows, so widgets are looked up again after every wait
    private IEnumerator<Wait> PlaySkillCardFlyAnimation(
        ActiveSkillData currentSkillData,
        ActiveSkillData targetSkillData,
        bool addCard
    )
    {
        // A repair adds no card, so its ID stays null and ShowCardsInFlight does not count it.
        var flight = new Flight(addCard ? targetSkillData.ID : null);
        flights.Add(flight);
        // The widget gets its count before the first wait, since the upgrade is already booked.
        ShowCardsInFlight(targetSkillData.ID);
        GambleWinAnimationTapBlockerObject.SetActive(true);
        if (!addCard)
            yield return Wait.Seconds(RepairDelaySeconds);
        // behind a popup the player would miss it
        while (flights[0] != flight || UIFeedbackController.Instance.IsBusy)
            yield return Wait.NextFrame;

        // The reveal leaves the new card at the world's origin, which is where the flying card
        // starts. Without a source widget the reveal is skipped.
        if (addCard && GetSkillCard(currentSkillData.ID) is { } source)
            yield return StartRoutine(UpgradeReveal.Play(currentSkillData, targetSkillData, source.Object.Position));
        // Without a target widget nothing flies and no start is raised, but the finish below still
        // is.
        if (GetSkillCard(targetSkillData.ID) is { } target)
        {
            var flying = UiFlyingSkillCardTemplate.Create<UIFlyingSkillCard>(parent: FlightLayer);
            flying.InitSkillCard(targetSkillData.CopyForDisplay(), isInit: true);
            flying.PlayFlyingSkillCardAnimation(
                Vector3.Zero,
                target.Object.Position,
                FlightSeconds,
                FlightScaleSeconds
            );
            SafeCall.Raise(this, OnSkillCardFlyingAnimationStarted);
            yield return Wait.Seconds(FlightSeconds);
        }
        // The flight must leave the list before Land, which counts the flights again. With two
        // upgrades to one card, the first landing lowers its count from 2 to 1.
        flights.Remove(flight);
        Land(targetSkillData.ID, isHeavy: addCard);
        SafeCall.Raise(this, OnSkillCardFlyingAnimationFinished);
        GambleWinAnimationTapBlockerObject.SetActive(flights.Count > 0);
    }

    private void Land(int cardId, bool isHeavy)
    {
        if (GetSkillCard(cardId) is not { } widget)
            return;
        ShowCardsInFlight(cardId);
        widget.PunchHighlightCard();
        var effect = LandingFx.Create(parent: FlightLayer);
        effect.Position = widget.Object.Position;
        effect.GetRequired<ParticleSystem>().Done += () => effect.Destroy();
        if (!isHeavy)
            return;
        // Ends a quake that is still running, so that the new one does not start from a displaced
        // board.
        quake?.Complete();
        quake = Board.PunchPosition(Quake, QuakeSeconds);
    }

    private void ShowCardsInFlight(int cardId)
    {
        int count = flights.Count(flight => flight.AddedCardId == cardId);
        if (GetSkillCard(cardId) is { } widget && widget.CardsInFlight != count)
            widget.CardsInFlight = count;
    }

    private void EndAllFlights()
    {
        // Taken before the list is cleared, because each pending flight still owes its finished
        // event.
        int count = flights.Count;
        flights.Clear();
        Helpers.ClearSlot(FlightLayer);
        UpgradeReveal.Object.SetActive(false);
        for (int i = 0; i < count; i++)
            SafeCall.Raise(this, OnSkillCardFlyingAnimationFinished);
    }

    /// <summary>
    /// A class and not a record: the queue compares references, so two flights of the same card
    /// stay distinct.
    /// </summary>
    private sealed class Flight(int? addedCardId)
    {
        public int? AddedCardId => addedCardId;
    }
}
