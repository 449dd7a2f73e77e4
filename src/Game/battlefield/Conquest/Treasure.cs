namespace Marchwyn.ConquerObject;

/// <summary>
/// A chest that appears periodically. Its gold counts for missions and statistics, but is not paid out.
/// </summary>
public sealed class Treasure : ConquerObject
{
    private const float FirstCoolDownDelaySeconds = 2;
    private const float CoinPopUpSeconds = 2;

    private bool isActive;
    private bool hasStarted;

    public delegate void OnTreasureEnabledHandler(bool isEnabled, Vector3 position);

    /// <summary>A treasure has appeared or disappeared on this client.</summary>
    public static event OnTreasureEnabledHandler? OnTreasureEnabled;

    /// <summary>The chest's model.</summary>
    public SceneObject GoTreasure { get; set; }

    /// <summary>The ring and the gauge.</summary>
    public SceneObject GoTreasureGui { get; set; }
    public CircleContact Collider { get; set; }

    /// <summary>The coins that pop up when it is conquered.</summary>
    public SceneObject GoldCanvas { get; set; }
    public Animator CoinsPopUpAnimator { get; set; }
    public int GoldAmount { get; set; }
    public IndicatorPositionReporter IndicatorPositionReporter { get; set; }

    protected override void Created()
    {
        base.Created();
        Configure(Type.Treasure, Balancing.Instance.CoolDownTreasure, Balancing.Instance.ConquerTimeTreasure);
        GoldCanvas.GetInChildren<Text>(includeInactive: true)!.Value = $"+{GoldAmount}"; // the template has the text
    }

    /// <summary>
    /// Starts hidden. The base is not called: neither the speed card nor the tutorial speeds up a chest.
    /// </summary>
    protected override void Enabled()
    {
        Collider.IsEnabled = false;
        GoTreasure.SetActive(false);
        GoTreasureGui.SetActive(false);
        if (TutorialController.Instance.IsInTutorial)
            ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        else
            CallLater(nameof(StartFirstCoolDown), FirstCoolDownDelaySeconds);
    }

    protected override void Disabled() => ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;

    protected override void StartCoolDown()
    {
        hasStarted = true;
        base.StartCoolDown();
        EnableTreasure(false);
    }

    protected override void EndCoolDown()
    {
        hasStarted = true;
        base.EndCoolDown();
        EnableTreasure(true);
    }

    protected override void UseObjectEffect()
    {
        base.UseObjectEffect();
        if (IsOwnerLocal)
            MissionController.Instance.CheckMission(MissionType.MapProp, MissionTarget.Gold, GoldAmount);
    }

    protected override bool FinishConquer()
    {
        if (!base.FinishConquer())
            return false;
        if (IsOwnerLocal)
            MissionController.Instance.CheckMission(MissionType.MapProp, MissionTarget.Treasure, 1);
        StartRoutine(PopUpCoins());
        return true;
    }

    /// <summary>
    /// Nothing is sent before the first cool-down: the state "open" would show the chest to late joiners.
    /// </summary>
    protected override void SendStateUpdate()
    {
        if (hasStarted)
            base.SendStateUpdate();
    }

    protected override void ReceiveStateUpdate(byte state, int time, int owner, MessageInfo info)
    {
        base.ReceiveStateUpdate(state, time, owner, info);
        hasStarted = true;
        EnableTreasure(ConquerState != ConquerState.CoolDown);
    }

    /// <summary>Skipped when the master's update has arrived first.</summary>
    private void StartFirstCoolDown()
    {
        if (!hasStarted)
            StartCoolDown();
    }

    private void EnableTreasure(bool active)
    {
        if (active == isActive)
            return;
        isActive = active;
        CancelCalls(nameof(DelayedDeactivation));
        if (active)
            GoTreasure.SetActive(true);
        else
            CallLater(nameof(DelayedDeactivation), CoinPopUpSeconds);
        GoTreasureGui.SetActive(active);
        Collider.IsEnabled = active;
        IndicatorPositionReporter.IsEnabled = active;
        OnTreasureEnabled?.Invoke(active, Object.Position);
    }

    private void DelayedDeactivation() => GoTreasure.SetActive(false);

    private IEnumerator<Wait> PopUpCoins()
    {
        GoldCanvas.SetActive(true);
        CoinsPopUpAnimator.SetTrigger("StartAppear");
        yield return Wait.Seconds(CoinPopUpSeconds);

        GoldCanvas.SetActive(false);
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.TreasureAppears)
            EndCoolDown();
    }
}
