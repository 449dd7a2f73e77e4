namespace Marchwyn.UI;

/// <summary>Shows the player's level and progress in the HUD.</summary>
public sealed class UILevelIngame : Component
{
    private const float FillSeconds = 0.25f;

    private int playerLevel;

    public Text TextLevel { get; set; }
    public Text TextXp { get; set; }
    public Image ImageProgressBar { get; set; }

    /// <summary>The level badge.</summary>
    public Image ImageLevel { get; set; }

    /// <summary>The overlay that flashes the badge white.</summary>
    public Image ImageWhiteLevel { get; set; }

    public SceneObject? FxLevelUp { get; set; }

    public void SetLevel(float progress, bool instant)
    {
        if (Level.PlayerLevel != playerLevel)
        {
            playerLevel = Level.PlayerLevel;
            if (!instant)
                PunchHighlightLevelUp();
        }
        TextLevel.Value = $"{playerLevel}";
        TextXp.Value = $"{Level.CurrentXp}/{Level.GetRequiredXp()}";
        if (instant)
            ImageProgressBar.Fill = progress;
        else
            ImageProgressBar.FillTo(progress, FillSeconds);
    }

    public void PunchHighlightLevelUp()
    {
        var (badge, number) = (ImageLevel.Object, TextLevel.Object);
        badge.LocalScale = number.LocalScale = Vector3.One;
        badge.LocalRotation = Quaternion.Identity;
        FxLevelUp?.SetActive(true);
        Tweens
            .Sequence(this)
            .Insert(0, ImageWhiteLevel.ColorTo(Color.White, 0.1f))
            .Insert(0.1f, ImageWhiteLevel.ColorTo(Color.Clear, 0.25f))
            .Insert(0, badge.ScaleTo(0.5f, 0.1f))
            .Insert(0, number.ScaleTo(0.5f, 0.1f).Ease(Ease.OutQuint))
            .Insert(0.1f, badge.ScaleTo(1.5f, 0.25f))
            .Insert(0.1f, number.ScaleTo(1.5f, 0.25f).Ease(Ease.OutQuint))
            .Insert(0.1f, number.ShakeRotation(new Vector3(0, 0, 5), 0.25f))
            .Insert(0.4f, badge.ScaleTo(1, 0.25f).Ease(Ease.OutQuint))
            .Insert(0.4f, number.ScaleTo(1, 0.25f))
            .Insert(0.4f, number.RotateTo(Vector3.Zero, 0.25f))
            .Insert(0.4f, ImageWhiteLevel.ColorTo(Color.White, 0.1f))
            .Insert(0.5f, ImageWhiteLevel.ColorTo(Color.Clear, 0.25f))
            .AppendPause(0.25f)
            .WithSpeed(0.75f);
    }

    protected override void Enabled()
    {
        playerLevel = Level.PlayerLevel;
        Level.OnProgressChanged += HandleOnProgressChanged;
        SetLevel(Level.GetLevelProgress(), instant: true);
    }

    protected override void Disabled() => Level.OnProgressChanged -= HandleOnProgressChanged;

    private void HandleOnProgressChanged(float progress, int levelUps) => SetLevel(progress, instant: false);
}
