/*
 * Mirrors the level and experience held by Level in two texts and a progress bar. Enabled
 * subscribes to progress changes and draws the present state at once; later changes reach SetLevel
 * through the event and are animated. SetLevel compares the level it showed last with the current
 * one to decide whether the badge punches.
 */
namespace Marchwyn.UI;

/// <summary>The player's level badge and experience bar. The badge punches at a level-up.</summary>
public abstract class LevelBadge : Component
{
    private const float FillSeconds = 0.25f;

    private int playerLevel;
    private Tween? fill;
    private Tween? punch;

    public Text TextLevel { get; set; }
    public Text TextXp { get; set; }
    public Image ImageProgressBar { get; set; }
    public Image ImageLevel { get; set; }

    /// <summary>A white copy of the badge, for its flashes.</summary>
    public Image ImageWhiteLevel { get; set; }
    public SceneObject? FxLevelUp { get; set; }

    public void SetLevel(float progress, bool instant)
    {
        // The comparison needs the old level, so it comes before the assignment. An instant update
        // never punches: on first showing, playerLevel is still 0 and would look like a level-up.
        if (playerLevel != Level.PlayerLevel && !instant)
            PunchHighlightLevelUp();
        playerLevel = Level.PlayerLevel;
        TextLevel.Value = $"{playerLevel}";
        TextXp.Value = $"{Level.CurrentXp}/{Level.GetRequiredXp()}";
        // A fill still running would overwrite the new value.
        fill?.Stop();
        if (instant)
            ImageProgressBar.Fill = progress;
        else
            fill = ImageProgressBar.FillTo(progress, FillSeconds);
    }

    public void PunchHighlightLevelUp()
    {
        var (badge, number) = (ImageLevel.Object, TextLevel.Object);
        punch?.Stop();
        // A punch stopped midway leaves the badge at some scale between 0.5 and 1.5, so the next
        // one starts from a defined state.
        badge.LocalScale = Vector3.One;
        badge.LocalRotation = Quaternion.Identity;
        // The badge shrinks until 0.1, grows until 0.35 and settles from 0.4 to 0.65, while the
        // white copy flashes at the start and again at 0.4. The last flash ends at 0.75, which at
        // speed 0.75 makes one second in all.
        punch = Tweens
            .Sequence(this)
            .Insert(0, ImageWhiteLevel.ColorTo(Color.White, 0.1f))
            .Insert(0, badge.ScaleTo(0.5f, 0.1f))
            .Insert(0, number.ScaleTo(0.5f, 0.1f).Ease(Ease.OutQuint))
            .Insert(0.1f, ImageWhiteLevel.ColorTo(Color.Clear, 0.25f))
            .Insert(0.1f, badge.ScaleTo(1.5f, 0.25f))
            .Insert(0.1f, number.ScaleTo(1.5f, 0.25f).Ease(Ease.OutQuint))
            .Insert(0.1f, number.ShakeRotation(new Vector3(0, 0, 5), 0.25f, 10, 90))
            .Insert(0.4f, badge.ScaleTo(1, 0.25f).Ease(Ease.OutQuint))
            .Insert(0.4f, number.ScaleTo(1, 0.25f))
            .Insert(0.4f, number.RotateTo(Vector3.Zero, 0.25f))
            .Insert(0.4f, ImageWhiteLevel.ColorTo(Color.White, 0.1f))
            .Insert(0.5f, ImageWhiteLevel.ColorTo(Color.Clear, 0.25f))
            .WithSpeed(0.75f);
        // Turning the effect off first makes it play anew, even if it is still active from the
        // previous level-up.
        FxLevelUp?.SetActive(false);
        FxLevelUp?.SetActive(true);
    }

    protected override void Enabled()
    {
        Level.OnProgressChanged += HandleOnProgressChanged;
        SetLevel(Level.GetLevelProgress(), true);
    }

    protected override void Disabled()
    {
        Level.OnProgressChanged -= HandleOnProgressChanged;
        // it would play again when the bar returns
        FxLevelUp?.SetActive(false);
    }

    private void HandleOnProgressChanged(float progress, int levelUps) => SetLevel(progress, false);
}
