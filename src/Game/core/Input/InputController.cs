namespace Marchwyn.Core;

/// <summary>Turns taps on the island into orders.</summary>
public sealed partial class InputController : Component
{
    public delegate void OnActionFreezeHandler(bool active);

    public static event OnActionFreezeHandler? OnActionFreeze;

    private bool actionFreezeCoolDownIsActive;

    public static InputController Instance { get; private set; }

    // shown where the player has tapped: for a move, and for gathering
    public SceneObject? TapEffectFX { get; set; }
    public SceneObject? TapCenterEffectFX { get; set; }

    public bool IsInMatch { get; set; }

    /// <summary>After an order others have to wait a moment.</summary>
    public bool ActionFreezeCoolDownIsActive
    {
        get => actionFreezeCoolDownIsActive;
        set
        {
            actionFreezeCoolDownIsActive = value;
            OnActionFreeze?.Invoke(value);
        }
    }

    public void AllowInput(bool allow)
    {
    }

    public void ResetIdleTime()
    {
    }

    public void DelayNextTap()
    {
    }

    public bool CheckIsOverUI() => false;

    public void DeleteEffects()
    {
        TapEffectFX.OrNull()?.SetActive(false);
        TapCenterEffectFX.OrNull()?.SetActive(false);
    }

    protected override void Created() => Instance = this;
}
