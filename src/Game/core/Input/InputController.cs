namespace Marchwyn.Core;

/// <summary>Turns taps in the arena into orders for the local army. Every arena has one.</summary>
public sealed partial class InputController : Component
{
    private const float TapDelaySeconds = 0.2f;

    // in the tutorial, taps are accepted only during these dialogs
    private static readonly int[] DialogsWithTaps =
    [
        TutorialDialogs.CollectSoldiers,
        TutorialDialogs.DefeatFirstEnemy,
        TutorialDialogs.TreasureAppears,
        TutorialDialogs.DefeatHunir,
        TutorialDialogs.DefeatSecondEnemy,
    ];

    public delegate void OnActionFreezeHandler(bool active);

    [PublicAPI]
    public static event OnActionFreezeHandler? OnActionFreeze;

    private bool isTapAllowed;
    private bool isDelayActive;
    private bool isInTutorial;
    private bool actionFreezeCoolDownIsActive;
    private float actionFreezeCoolDownTime;

    public static InputController Instance { get; private set; }

    // markers at the tap position: for a move order and for a gather order
    public SceneObject? TapEffectFX { get; set; }
    public SceneObject? TapCenterEffectFX { get; set; }

    public bool IsInMatch { get; set; }

    public float IdleSince { get; private set; }

    /// <summary>The cool-down after an order, during which taps are ignored.</summary>
    public bool ActionFreezeCoolDownIsActive
    {
        get => actionFreezeCoolDownIsActive;
        set
        {
            actionFreezeCoolDownIsActive = value;
            OnActionFreeze?.Invoke(value);
            if (value)
                actionFreezeCoolDownTime = Time.Now;
        }
    }

    public void AllowInput(bool allow) => isTapAllowed = allow;

    /// <summary>Records player activity.</summary>
    public void ResetIdleTime() => IdleSince = Time.Now;

    /// <summary>Ends the delay that follows each tap.</summary>
    public void DelayNextTap() => isDelayActive = false;

    /// <summary>The pointer is over a widget, or was pressed on one, or the press comes just after one has changed.</summary>
    public bool CheckIsOverUI() => Widgets.Selected is not null || Widgets.IsPointerOver || Widgets.IsIgnoringPress;

    public void DeleteEffects()
    {
        TapEffectFX.OrNull()?.SetActive(false);
        TapCenterEffectFX.OrNull()?.SetActive(false);
    }

    protected override void Created() => Instance = this;

    protected override void Started() => ActionFreezeCoolDownIsActive = false;

    protected override void Frame()
    {
        if (!isTapAllowed || UIFeedbackController.Instance.IsAnyFeedbackScreenOpen())
            return;
        if (actionFreezeCoolDownIsActive)
        {
            if (Time.Now - actionFreezeCoolDownTime > Balancing.Instance.GlobalActionFreezeCoolDown)
                ActionFreezeCoolDownIsActive = false;
            return;
        }
        if (isInTutorial && !DialogsWithTaps.Contains(TutorialController.Instance.CurrentDialogIndex))
            return;
        var input = World.Current.Input;
        if (!input.WasReleased || isDelayActive)
            return;
        ResetIdleTime();
        if (!CheckIsOverUI() && !ZurazUIDialog.IsShown)
            HandleTap(input.Pointer);
    }
}
