namespace Marchwyn.UI;

/// <summary>The summoned hero's time on the main screen; hidden when none is left.</summary>
public sealed class UIHeroTimerMainMenu : Component
{
    public Text TimerText { get; set; }
    public Image Portrait { get; set; }

    /// <summary>Holds the text and the portrait.</summary>
    public SceneObject Plate { get; set; }

    // enabled with the main screen, so it is up to date whenever that opens
    protected override void Enabled()
    {
        HandleOnTickAction();
        TimeController.OnTickAction += HandleOnTickAction;
    }

    protected override void Disabled() => TimeController.OnTickAction -= HandleOnTickAction;

    private void HandleOnTickAction()
    {
        var timeLeft = HeroDisplay.TimeLeft;
        Plate.SetActive(timeLeft > TimeSpan.Zero);
        if (!Plate.IsActive)
            return;
        TimerText.Value = Helpers.GetTimeStringFromTimeSpan(timeLeft);
        Portrait.Sprite = AtlasManager.FindMenuSprite($"{HeroDisplay.InitialHero}");
    }
}
