namespace Marchwyn.ConquerObject;

/// <summary>A chest that shows up now and then. It counts for missions and statistics; the gold in it is nobody's to keep.</summary>
public sealed class Treasure : ConquerObject
{
    private const int DialogBeforeTreasure = 24;
    private const float SecondsBeforeFirstCoolDown = 2;
    private const float SecondsOfCoins = 2;

    private bool isActive;
    private bool hasBegun;

    public delegate void OnTreasureEnabledHandler(bool isEnabled, Vector3 position);

    /// <summary>A treasure has come up, or is gone, on this client.</summary>
    public static event OnTreasureEnabledHandler? OnTreasureEnabled;

    /// <summary>The chest.</summary>
    public SceneObject GoTreasure { get; set; }

    /// <summary>What stands around and above it.</summary>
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
        SetTimes(Type.Treasure, Balancing.Instance.CoolDownTreasure, Balancing.Instance.ConquerTimeTreasure);
        GoldCanvas.GetInChildren<Text>(inactiveToo: true)!.Value = $"+{GoldAmount}"; // the coins tell their sum
    }

    /// <summary>Hidden at first. Chests know neither fast armies nor the tutorial's haste.</summary>
    protected override void Enabled()
    {
        Collider.IsEnabled = false;
        GoTreasure.SetActive(false);
        GoTreasureGui.SetActive(false);
        if (TutorialController.Instance.IsInTutorial)
            ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        else
            CallLater(nameof(BeginHidden), SecondsBeforeFirstCoolDown);
    }

    protected override void Disabled() => ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;

    protected override void StartCoolDown()
    {
        hasBegun = true;
        base.StartCoolDown();
        EnableTreasure(false);
    }

    protected override void EndCoolDown()
    {
        hasBegun = true;
        base.EndCoolDown();
        EnableTreasure(true);
    }

    protected override void UseObjectEffect()
    {
        base.UseObjectEffect();
        if (IsOwnerLocal)
            MissionController.Instance.OrNull()?.CheckMission(MissionType.MapProp, MissionTarget.Gold, GoldAmount);
    }

    protected override bool FinishConquer()
    {
        if (!base.FinishConquer())
            return false;
        if (IsOwnerLocal)
            MissionController.Instance.OrNull()?.CheckMission(MissionType.MapProp, MissionTarget.Treasure, 1);
        StartRoutine(PopUpCoins());
        return true;
    }

    /// <summary>Until the first cool-down has begun there is nothing to tell: "open" would show the chest to newcomers.</summary>
    protected override void SendStateUpdate()
    {
        if (hasBegun)
            base.SendStateUpdate();
    }

    protected override void ReceiveStateUpdate(byte state, int time, int owner)
    {
        base.ReceiveStateUpdate(state, time, owner);
        hasBegun = true;
        EnableTreasure(ConquerState != ConquerState.CoolDown);
    }

    /// <summary>Unless the master was faster.</summary>
    private void BeginHidden()
    {
        if (!hasBegun)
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
            CallLater(nameof(DelayedDeactivation), SecondsOfCoins);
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
        yield return Wait.Seconds(SecondsOfCoins);

        GoldCanvas.SetActive(false);
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == DialogBeforeTreasure)
            EndCoolDown();
    }
}
