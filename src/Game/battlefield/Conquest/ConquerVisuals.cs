/*
 * Turns conquest states into animator triggers and two effect objects. ConquerObject calls it on
 * state changes and when its renderer comes into or goes out of view. Whatever changes off screen
 * is not queued: EnterView shows the current state afresh.
 */
namespace Marchwyn.ConquerObject;

/// <summary>The animation and effects of a <see cref="ConquerObject"/>. They run only while a camera sees it.</summary>
internal sealed class ConquerVisuals(Animator? animator, SceneObject? openFx, SceneObject? conqueringFx)
{
    private const string IdleTrigger = "StartActive";

    public bool IsVisible { get; private set; }

    /// <summary>Catches up with the state that the object has reached off screen.</summary>
    public void EnterView(ConquerState state)
    {
        // Set before ShowState, which switches the conquering effect on only while this is true.
        IsVisible = true;
        animator?.IsEnabled = true;
        ShowState(state);
    }

    public void LeaveView()
    {
        IsVisible = false;
        animator?.IsEnabled = false;
        openFx?.SetActive(false);
        conqueringFx?.SetActive(false);
    }

    public void ShowState(ConquerState state)
    {
        if (state == ConquerState.Conquering)
            SetFxConquering(true);
        else if (state == ConquerState.CoolDown)
            ShowCoolDown();
        else
            SetFxCooldownOver();
    }

    public void SetFxConquering(bool isConquering)
    {
        openFx?.SetActive(false);
        SetConqueringFxActive(isConquering);
        SetTrigger(isConquering ? "StartConquering" : IdleTrigger);
    }

    /// <summary>The moment of the conquest.</summary>
    public void SetFxConquered()
    {
        ShowCoolDown();
        openFx?.SetActive(IsVisible);
    }

    public void SetFxCooldownOver()
    {
        SetConqueringFxActive(false);
        openFx?.SetActive(false);
        SetTrigger(IdleTrigger);
    }

    /// <summary>
    /// Off screen even a request to switch on turns the effect off.
    /// </summary>
    public void SetConqueringFxActive(bool active) => conqueringFx?.SetActive(active && IsVisible);

    /// <summary>
    /// Leaves openFx alone, so coming into view during a cool-down does not show the moment of
    /// conquest again.
    /// </summary>
    private void ShowCoolDown()
    {
        SetConqueringFxActive(false);
        SetTrigger("StartConquered");
    }

    private void SetTrigger(string trigger)
    {
        if (animator is not { IsInitialised: true })
            return;
        // Drops an idle trigger that is still pending, so it cannot undo the new one.
        animator.ResetTrigger(IdleTrigger);
        animator.SetTrigger(trigger);
    }
}
