/*
 * Alternates a hand's image between a raised and a pressed sprite while the component is enabled.
 * IsTapping starts and stops the Tap routine, which sets IsDown in turn, and the setter of IsDown
 * changes the sprite. Tap has no end of its own, so it runs until IsTapping is set to false.
 */
namespace Marchwyn.UI;

/// <summary>Animates a pointing hand that taps repeatedly.</summary>
public sealed class UiPointerTapAnimation : Component
{
    private Routine? animate;
    private bool isDown;

    public float Downtime { get; set; } = 0.5f;
    public float IdleTime { get; set; } = 1.2f;
    public Image? Image { get; set; }
    public Sprite? SpritePointerUp { get; set; }
    public Sprite? SpritePointerDown { get; set; }

    public bool IsDown
    {
        get => isDown;
        set
        {
            isDown = value;
            // The state is kept even if the image or a sprite is missing; only the picture then
            // stays as it is.
            if (Image is not null && SpritePointerDown is not null && SpritePointerUp is not null)
                Image.Sprite = value ? SpritePointerDown : SpritePointerUp;
        }
    }

    public bool IsTapping
    {
        get => animate is { IsDone: false };
        set
        {
            // Setting true twice must not start a second routine beside the first.
            if (value == IsTapping)
                return;
            if (value)
            {
                animate = StartRoutine(Tap());
                return;
            }
            animate?.Stop();
            // The routine may be stopped in the middle of a tap, which would leave the hand
            // pressed.
            IsDown = false;
        }
    }

    [PublicAPI]
    public void ToggleTapping() => IsTapping = !IsTapping;

    protected override void Enabled()
    {
        IsDown = false;
        IsTapping = true;
    }

    protected override void Disabled() => IsTapping = false;

    private IEnumerator<Wait> Tap()
    {
        while (true)
        {
            // With the defaults, a cycle takes 0.5 + 1.2 = 1.7 seconds.
            IsDown = true;
            yield return Wait.Seconds(Downtime);
            IsDown = false;
            yield return Wait.Seconds(IdleTime);
        }
    }
}
