/*
 * Rewrites the text on enabling, on each tick and on a change of hero, reading
 * HeroDisplay.TimeLeft afresh instead of counting down itself.
 */
namespace Marchwyn.UI;

/// <summary>Shows how long the summoned hero stays.</summary>
public sealed class UIHeroTimer : Component
{
    /// <summary>By default the text of its own object.</summary>
    public Text? TimerText { get; set; }

    public void UpdateTimer() => TimerText?.Value = Helpers.GetTimeStringFromTimeSpan(HeroDisplay.TimeLeft);

    /// <summary>
    /// A text that is already set is kept. If none is found either, TimerText stays null and
    /// UpdateTimer does nothing.
    /// </summary>
    protected override void Created() => TimerText ??= Get<Text>();

    protected override void Enabled()
    {
        UpdateTimer();
        TimeController.OnTickAction += UpdateTimer;
        Nation.OnCurrentHeroChanged += HandleOnCurrentHeroChanged;
    }

    protected override void Disabled()
    {
        TimeController.OnTickAction -= UpdateTimer;
        Nation.OnCurrentHeroChanged -= HandleOnCurrentHeroChanged;
    }

    private void HandleOnCurrentHeroChanged(Hero hero) => UpdateTimer();
}
