/*
 * Translates the conquest state into effects, animator triggers and the progress display. The
 * renderer's view events switch IsVisible; while it is false, the effects stay off and the
 * animator is disabled. Changes missed meanwhile are not queued: BecomeVisible reads the current
 * state and shows it afresh.
 */
namespace Marchwyn.ConquerObject;

/// <summary>How it shows what goes on; only while a camera sees it.</summary>
public partial class ConquerObject
{
    private const string Quiet = "StartActive";

    /// <summary>A camera sees it.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>
    /// Call it once, as each call subscribes again. The animator is stopped here because IsVisible
    /// starts as false; without a renderer it is left running.
    /// </summary>
    private void WatchPicture()
    {
        if (Object.GetInChildren<Renderer>(inactiveToo: true) is not { } picture)
            return;
        picture.CameIntoView += BecomeVisible;
        picture.WentOutOfView += BecomeInvisible;
        if (Animator is { } model)
            model.IsEnabled = false;
    }

    private void BecomeVisible()
    {
        // This must come before ShowState, whose effects read IsVisible, and the animator must be
        // enabled before it gets its trigger.
        IsVisible = true;
        if (Animator is { } model)
            model.IsEnabled = true;
        ShowState();
    }

    private void BecomeInvisible()
    {
        IsVisible = false;
        if (Animator is { } model)
            model.IsEnabled = false;
        OpenFx?.SetActive(false);
        ConqueringFx?.SetActive(false);
    }

    private void ShowState()
    {
        switch (conquerState)
        {
            case ConquerState.Conquering:
                SetFxConquering(true);
                break;
            case ConquerState.CoolDown:
                SetFxConquered();
                break;
            // Open ends up here: both effects off and the quiet animation.
            default:
                SetFxCooldownOver();
                break;
        }
    }

    private void SetFxConquering(bool isConquering)
    {
        OpenFx?.SetActive(false);
        ConqueringFx?.SetActive(isConquering && IsVisible);
        SetTrigger(isConquering ? "StartConquering" : Quiet);
    }

    private void SetFxConquered()
    {
        ConqueringFx?.SetActive(false);
        // OpenFx belongs to the time after a conquest; it is off while the object is open.
        OpenFx?.SetActive(IsVisible);
        SetTrigger("StartConquered");
    }

    private void SetFxCooldownOver()
    {
        ConqueringFx?.SetActive(false);
        OpenFx?.SetActive(false);
        SetTrigger(Quiet);
    }

    /// <summary>Out of sight it rests; what it missed it shows when it is seen again.</summary>
    private void SetTrigger(string trigger)
    {
        if (Animator is not { IsInitialised: true } model)
            return;
        // A quiet trigger still waiting could otherwise fire as well and override the new one.
        model.ResetTrigger(Quiet);
        model.SetTrigger(trigger);
    }

    private void ShowProgress(float progress)
    {
        // Switched on again with each progress report, in case the object came into view
        // meanwhile.
        ConqueringFx?.SetActive(IsVisible);
        SetConquerProgress(progress, true);
    }

    private void SetConquerProgress(float progress, bool checkSpeedConquering)
    {
        if (IsVisible)
            UiConquerObject.SetConquerProgress(progress, checkSpeedConquering && HasCurrentOwnerEpicSpeedSkillActive());
    }
}
