/*
 * Sends the army's bomb power-up on a click or key press and then locks itself for a balanced
 * number of seconds. The cooldown's tween is both the timer and the flag: while it exists,
 * ShowState tints and locks the button, and ShowTimeLeft updates the fill and the number. Reset
 * clears it, either as the tween's end callback or when called from elsewhere.
 */
namespace Marchwyn.UI;

/// <summary>The button that drops a bomb during the mine marathon, with a cooldown of its own.</summary>
public sealed class UILiveMissionBombButton : Component
{
    private const string Key = "q";
    private const float TintSeconds = 0.25f;

    private static readonly Color CoolDownTint = new(0, 1, 1);

    private Tween? coolDownTweener;
    /// <summary>
    /// What the text shows, in tenths of a second, so that it is rewritten only on a change; -1
    /// matches no time.
    /// </summary>
    private int shownTenths = -1;

    public Button Button { get; set; }
    public Image BgImage { get; set; }
    public Image FrameImage { get; set; }
    public Image NormalImage { get; set; }
    public Image FillImage { get; set; }
    public Text CoolDownTimerText { get; set; }

    private bool IsCoolingDown => coolDownTweener is not null;

    public void ActionOnLiveMissionBombClicked()
    {
        // The key press does not pass through the button, so its locked state is not enough and
        // the cooldown is checked here too.
        if (
            IsCoolingDown
            || InputController.Instance.ActionFreezeCoolDownIsActive
            || SwarmGroupController.Instance.OrNull() is not { } army
            || !army.IsAlive()
        )
            return;
        army.SendUsePowerUp(PowerUp.PowerUpType.Bomb);
        float duration = Balancing.Instance.LiveMissionMineMarathonCoolDown;
        coolDownTweener = Tweens
            .Number(duration, 0, duration, left => ShowTimeLeft(left, duration), this)
            .Ease(Ease.Linear)
            .OnEnd(Reset);
        // Must follow the assignment of the tween, from which ShowState learns that a cooldown is
        // running.
        ShowState();
        ShowTimeLeft(duration, duration);
    }

    /// <summary>Ends the cooldown at once.</summary>
    public void Reset()
    {
        coolDownTweener?.Stop();
        coolDownTweener = null;
        ShowState();
    }

    protected override void Enabled() => ShowState();

    protected override void Frame()
    {
        if (World.Current.Input.WasKeyPressed(Key))
            ActionOnLiveMissionBombClicked();
    }

    private void ShowState()
    {
        Button.IsInteractable = !IsCoolingDown;
        FillImage.Object.SetActive(IsCoolingDown);
        CoolDownTimerText.IsEnabled = IsCoolingDown;
        foreach (var image in (ReadOnlySpan<Image>)[BgImage, FrameImage, NormalImage])
            image.ColorTo(IsCoolingDown ? CoolDownTint : Color.White, TintSeconds);
    }

    private void ShowTimeLeft(float left, float duration)
    {
        FillImage.Fill = left / duration;
        // Whole seconds from 1 up, tenths below: 3.4 gives 30 and shows 3, 0.46 gives 5 and shows
        // 0.5. Both 1.2 and 0.97 give 10, so the 1 stays until 0.9 replaces it.
        int tenths = left < 1 ? (int)MathF.Round(left * 10) : 10 * (int)MathF.Round(left);
        if (tenths == shownTenths)
            return;
        shownTenths = tenths;
        CoolDownTimerText.Value = left.ToString(left < 1 ? "F1" : "N0");
    }
}
