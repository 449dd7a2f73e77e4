namespace Marchwyn.UI;

/// <summary>A frame that a button slides in and out.</summary>
public sealed partial class UITweenFrame : Component
{
    private const float SlideSeconds = 0.85f;
    private const int X = 0;
    private const int Y = 1;

    public bool IsVisible { get; set; }

    // these select the visibility events that are raised
    public bool IsConnectedToHighScorePanel { get; set; }
    public bool IsConnectedToMissionPanel { get; set; }

    /// <summary>The button's image.</summary>
    public Image? InOutImage { get; set; }
    public Sprite? SpriteButtonOut { get; set; }
    public Sprite? SpriteButtonIn { get; set; }

    /// <summary>The rectangle that slides.</summary>
    public Rect RectTransform { get; set; }
    public Ease EaseType { get; set; } = Ease.InOutBack;

    /// <summary>Shakes the button periodically while the frame is hidden.</summary>
    public bool HasShake { get; set; }
    public float ShakeDuration { get; set; } = 0.5f;
    public float ShakeStrength { get; set; } = 15;
    public float ShakeRepeatTime { get; set; } = 10;

    public bool MoveX { get; set; }
    public float XVisible { get; set; }
    public float XInvisible { get; set; }

    public bool MoveY { get; set; }
    public float YVisible { get; set; }
    public float YInvisible { get; set; }

    public void ActionMoveInOut()
    {
        if (IsVisible)
        {
            MoveInvisible();
            return;
        }
        RaisePanelEvents(true);
        MoveVisible();
    }

    public void MoveVisible()
    {
        CancelCalls(nameof(Shake));
        Slide(XVisible, YVisible, SetIsVisible);
    }

    public void MoveInvisible()
    {
        if (HasShake)
            CallLater(nameof(Shake), ShakeRepeatTime);
        Slide(XInvisible, YInvisible, SetIsInVisible);
    }

    /// <summary>Hides the frame at once, without raising events.</summary>
    public void Reset()
    {
        IsVisible = false;
        ShowButton(SpriteButtonOut);
        if (MoveX)
            RectTransform.At = RectTransform.At with { X = XInvisible };
        if (MoveY)
            RectTransform.At = RectTransform.At with { Y = YInvisible };
    }

    public void Shake()
    {
        InOutImage?.Object.ShakeRotation(new Vector3(0, 0, ShakeStrength), ShakeDuration);
        CallLater(nameof(Shake), ShakeRepeatTime);
    }

    public void PlaySwooshSound() => AudioLocator.GetAudio().PlaySound(SoundId.Swoosh, -1);

    public void ResetChatButton()
    {
        CancelCalls(nameof(Shake));
        if (InOutImage is null)
            return;
        Tweens.Stop(InOutImage.Object);
        InOutImage.Object.LocalRotation = Quaternion.Identity;
    }

    protected override void Enabled()
    {
        ResetChatButton();
        if (HasShake && !TutorialController.Instance.IsInTutorial)
            CallLater(nameof(Shake), ShakeRepeatTime);
        UIScoreDarkBackground.OnScoreDarkBackgroundTapped += HandleOnScoreDarkBackgroundTapped;
    }

    protected override void Disabled()
    {
        UIScoreDarkBackground.OnScoreDarkBackgroundTapped -= HandleOnScoreDarkBackgroundTapped;
        if (!MoveX)
            return;
        RectTransform.At = RectTransform.At with { X = XInvisible };
        SetIsInVisible();
    }

    private void Slide(float x, float y, Action onComplete)
    {
        if (MoveX)
            RectTransform.MoveAxisTo(X, x, SlideSeconds, snapping: true).Ease(EaseType).OnEnd(onComplete);
        if (MoveY)
            RectTransform.MoveAxisTo(Y, y, SlideSeconds, snapping: true).Ease(EaseType).OnEnd(onComplete);
        PlaySwooshSound();
    }

    private void HandleOnScoreDarkBackgroundTapped()
    {
        if (IsConnectedToHighScorePanel || IsConnectedToMissionPanel)
            MoveInvisible();
    }
}
