namespace Marchwyn.ConquerObject;

// The state cycle: open, conquering, cool-down, open again.
public partial class ConquerObject
{
    // other clients wait briefly for the master's update, which names the final conqueror
    private const double MasterGraceSeconds = 0.5;
    private const double MaxClockDifference = 1;

    /// <summary>The room's clock at the last state change, in whole seconds.</summary>
    protected int LastTime { get; private set; }

    /// <summary>Seconds since the last change; the clock may have wrapped in between.</summary>
    private double Elapsed => unchecked(Multiplayer.Client.Time - LastTime * 1000) / 1000.0;

    public float GetTimeLeftInCooldown() => conquerState == ConquerState.Open ? 0 : (float)(TimeCoolDown - Elapsed);

    protected override void FixedStep()
    {
        if (conquerState == ConquerState.Open)
            return;
        double elapsed = Elapsed;
        double duration = conquerState == ConquerState.CoolDown ? TimeCoolDown : TimeToConquer;
        bool isOver = elapsed >= duration + (Multiplayer.Client.IsMaster ? 0 : MasterGraceSeconds);
        if (conquerState == ConquerState.Conquering)
        {
            if (isOver)
                FinishConquer();
            else
                ShowProgress((float)Math.Min(elapsed / duration, 1));
        }
        else if (IsInTutorial)
        {
            // it stays closed, without a countdown to wait for
            return;
        }
        else if (isOver)
        {
            EndCoolDown();
        }
        else if (IsVisible && elapsed < duration)
        {
            UiConquerObject.SetTime((float)(duration - elapsed));
        }
    }

    /// <summary>True from a moment before the end, because the conqueror's client may notice it first.</summary>
    internal bool IsConqueredBy(int armyId) =>
        CurrentOwner == armyId
        && (
            conquerState == ConquerState.CoolDown
            || (conquerState == ConquerState.Conquering && Elapsed >= TimeToConquer - MaxClockDifference)
        );

    /// <summary>False when the conquering army is not allowed to take it.</summary>
    protected virtual bool FinishConquer()
    {
        if (IsClosedTo(FindOwner() is { IsGoldenGoat: true }))
        {
            SetConquerProgress(0, false);
            return false;
        }
        OnObjectSuccessfulConquered?.Invoke(CurrentOwner, ObjectType, Object.Position, view.ViewId);
        UseObjectEffect();
        visuals.SetFxConquered();
        return true;
    }

    protected virtual void UseObjectEffect()
    {
        SetConquerProgress(0, false);
        StartCoolDown();
    }

    /// <summary>Swarms inside the area have to enter it again to conquer.</summary>
    protected virtual void StartCoolDown()
    {
        ConquerState = ConquerState.CoolDown;
        CurrentSwarms.Clear();
        SetLastTime();
        visuals.SetConqueringFxActive(false);
        SetConquerProgress(0, false);
    }

    protected virtual void EndCoolDown()
    {
        ConquerState = ConquerState.Open;
        SetLastTime();
        SetConquerProgress(0, false);
        visuals.SetFxCooldownOver();
        CheckConquer(true);
    }

    private void CheckConquer(bool reconquer)
    {
        if (conquerState == ConquerState.CoolDown)
            return;
        if (GetBiggestSwarmInCaptureArea() is not { } biggest)
        {
            CurrentOwner = 0;
            return;
        }
        if (biggest.GetGroupId() == CurrentOwner && !reconquer)
            return;
        CurrentOwner = biggest.GetGroupId();
        StartConquer();
    }

    private void StartConquer()
    {
        SetConquerTime();
        SetConquerProgress(0, true);
        ConquerState = ConquerState.Conquering;
        SetLastTime();
        visuals.SetFxConquering(true);
    }

    private void ResetConquer()
    {
        if (conquerState != ConquerState.CoolDown)
        {
            ConquerState = ConquerState.Open;
            SetLastTime();
            visuals.SetFxConquering(false);
        }
        SetConquerProgress(0, false);
    }

    private void SetLastTime()
    {
        LastTime = Multiplayer.Client.Time / 1000;
        SendStateUpdate();
    }

    private void ShowProgress(float progress)
    {
        visuals.SetConqueringFxActive(true);
        SetConquerProgress(progress, true);
    }

    private void SetConquerProgress(float progress, bool checkSpeedConquering)
    {
        if (IsVisible)
            UiConquerObject.SetConquerProgress(progress, checkSpeedConquering && HasCurrentOwnerEpicSpeedSkillActive());
    }
}
