namespace Marchwyn.Core;

/// <summary>Turns taps on the island into orders for the player's army. One stands in every arena.</summary>
public sealed partial class InputController : Component
{
    private const float TapPause = 0.2f;

    // in the tutorial taps count only while one of these asks for them
    private static readonly int[] DialogsWithTaps = [2, 4, 24, 73, 510];

    public delegate void OnActionFreezeHandler(bool active);

    public static event OnActionFreezeHandler? OnActionFreeze;

    private bool isTapAllowed;
    private bool isDelayActive;
    private bool isInTutorial;
    private bool actionFreezeCoolDownIsActive;
    private float actionFreezeCoolDownTime;

    public static InputController Instance { get; private set; }

    // shown where the player has tapped: for a move, and for gathering
    public SceneObject? TapEffectFX { get; set; }
    public SceneObject? TapCenterEffectFX { get; set; }

    public bool IsInMatch { get; set; }

    public float IdleSince { get; private set; }

    /// <summary>After an order others have to wait a moment.</summary>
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

    /// <summary>The player has done something.</summary>
    public void ResetIdleTime() => IdleSince = Time.Now;

    public void DelayNextTap() => isDelayActive = false;

    /// <summary>The finger belongs to the interface: it is on a widget, or was put down on one.</summary>
    public bool CheckIsOverUI() => Widgets.Selected is not null || Widgets.IsPointerOver;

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
        if (!CheckIsOverUI() && !IsDialogOpen())
            HandleTap(input.Pointer);
    }

    private static bool IsDialogOpen() => ZurazUIDialog.Instance.Exists() && ZurazUIDialog.Instance.IsDialogOpen();
}
