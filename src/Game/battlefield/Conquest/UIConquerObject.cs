/*
 * Draws the gauge from values that its callers push in. SetGraphicsByState switches between the
 * states and resets the gauge through SetConquerProgress, which also swaps the sprites for a speed
 * conquest and puts the normal ones back. SetTime only writes the timer's text.
 */
namespace Marchwyn.ConquerObject;

/// <summary>The gauge above a conquer object: the progress, or the remaining cool-down.</summary>
public sealed class UIConquerObject : Component
{
    private static readonly Color NormalFillBarColor = new(99 / 255f, 1, 0, 1);
    private static readonly Color Faded = Color.White.WithAlpha(128 / 255f);

    /// <summary>
    /// Shared by all gauges, so that the text for a value is built once and not on every update.
    /// </summary>
    private static readonly Dictionary<float, string> TimeTexts = [];
    private (Sprite? Background, Sprite? Fill, Sprite? Foreground)? initSprites;

    public Image ImageConquerBg { get; set; }
    public Image ImageConquerProgress { get; set; }
    public Image ImageConguerState { get; set; }
    public Text TextCoolDownTimer { get; set; }

    public void SetConquerProgress(float progress, bool isSpeedConquering)
    {
        ImageConquerProgress.Fill = progress;
        if (isSpeedConquering)
        {
            var pool = SpritePool.Instance;
            // Taken once, before the first swap; taken again later, it would keep the speed
            // sprites as the normal ones. While it is null, nothing was swapped and nothing needs
            // restoring.
            initSprites ??= (ImageConquerBg.Sprite, ImageConquerProgress.Sprite, ImageConguerState.Sprite);
            Show(
                (
                    pool.GetSpeedConqueringBackgroundSprite(),
                    pool.GetSpeedConqueringFillSprite(),
                    pool.GetSpeedConqueringForegroundSprite()
                ),
                Color.White
            );
        }
        else if (initSprites is { } normalSprites)
        {
            Show(normalSprites, NormalFillBarColor);
        }
    }

    /// <summary>Whole seconds; the last one in tenths.</summary>
    public void SetTime(float time)
    {
        // Cuts off above one second, so 7.9 shows 7, and rounds below, so 0.34 shows 0.3. This
        // also limits the number of cached texts.
        float shown = time > 1 ? (int)time : MathF.Round(time, 1);
        if (!TimeTexts.TryGetValue(shown, out string? text))
            TimeTexts[shown] = text = $"{shown}";
        TextCoolDownTimer.Value = text;
    }

    public void SetGraphicsByState(ConquerState state)
    {
        ImageConguerState.IsEnabled = state != ConquerState.CoolDown;
        // The reset below would wipe the progress of a running conquest.
        if (state == ConquerState.Conquering)
            return;
        SetConquerProgress(0, false);
        ImageConquerBg.Color = state == ConquerState.CoolDown ? Faded : Color.White;
        if (state == ConquerState.Open)
            TextCoolDownTimer.Value = "";
    }

    protected override void Created()
    {
        ImageConquerProgress.Color = NormalFillBarColor;
        ImageConguerState.IsEnabled = true;
        TextCoolDownTimer.Size = 20;
        TextCoolDownTimer.Align = TextAlign.Center;
    }

    private void Show((Sprite? Background, Sprite? Fill, Sprite? Foreground) sprites, Color fill)
    {
        ImageConquerBg.Sprite = sprites.Background;
        ImageConquerProgress.Sprite = sprites.Fill;
        ImageConguerState.Sprite = sprites.Foreground;
        ImageConquerProgress.Color = fill;
    }
}
