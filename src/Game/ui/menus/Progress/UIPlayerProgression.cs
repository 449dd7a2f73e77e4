namespace Marchwyn.UI;

/// <summary>The player's level, the next one, and the experience between them.</summary>
public sealed class UIPlayerProgression : Component
{
    /// <summary>Keeps no handlers: the bar shows a level at once, without an animation.</summary>
    public static event Action? OnLevelUpAnimationFinished
    {
        add { }
        remove { }
    }

    public Text? TextXpProgress { get; set; }
    public Text? CurrentPlayerLevelText { get; set; }
    public Text? NextPlayerLevelText { get; set; }
    public Image? LevelFillBarImage { get; set; }
    public UIPrestigeLevel UiPrestigeLevel { get; set; }

    public void InitScreen()
    {
        CurrentPlayerLevelText?.Value = $"LV {Level.PlayerLevel}";
        NextPlayerLevelText?.Value =
            Level.PlayerLevel < Balancing.Instance.MaxPlayerLevel ? $"LV {Level.PlayerLevel + 1}" : "";
        SetLevelXpProgression();
    }

    public void SetLevelXpProgression()
    {
        TextXpProgress?.Value = $"{Level.CurrentXp}/{Level.GetRequiredXp()} XP";
        LevelFillBarImage?.Fill = Level.GetLevelProgress();
    }

    [PublicAPI]
    public void AnimateXpCounter(float value) => TextXpProgress?.Value = $"{(int)value}";

    [PublicAPI]
    public void SetPrestigeLevelFrame(int prestige, int player) =>
        UiPrestigeLevel.SetPrestigeLevel(prestige, player, false);

    protected override void Enabled() => InitScreen();
}
