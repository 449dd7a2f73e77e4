/*
 * Draws level and progress when enabled, then redraws on Level's events until disabled. Both
 * handlers end in Show, which reads the current XP itself.
 */
namespace Marchwyn.UI;

/// <summary>Shows the player's level and progress in the menus.</summary>
public sealed class UILevel : Component
{
    public Text TextLevel { get; set; }
    public Image ImageProgressBar { get; set; }

    protected override void Enabled()
    {
        Show(Level.PlayerLevel);
        Level.OnLevelUp += Show;
        Level.OnProgressChanged += HandleOnProgressChanged;
    }

    protected override void Disabled()
    {
        Level.OnLevelUp -= Show;
        Level.OnProgressChanged -= HandleOnProgressChanged;
    }

    private void HandleOnProgressChanged(float progress, int levelUps) => Show(Level.PlayerLevel);

    private void Show(int level)
    {
        TextLevel.Value = $"{level}";
        // 150 XP of a required 200 fills 0.75. The cast keeps the fraction, and the minimum of 1
        // prevents a division by zero.
        ImageProgressBar.Fill = Math.Clamp(
            (float)Level.CurrentXp / Math.Max(1, Level.GetRequiredXpForLevel(level)),
            0,
            1
        );
    }
}
