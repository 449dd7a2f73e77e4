namespace Marchwyn.UI;

/// <summary>A dot that tells of news on a screen. It goes out while that screen is shown.</summary>
public abstract class UIButtonNotification : Component
{
    public List<Image> ImageNotifications { get; set; } = [];

    protected abstract GameScreen NotificationGameScreen { get; }
    protected abstract bool HasNews { get; }

    public void Init() => HandleOnGameScreenChanged(MainUIController.Instance.CurrentGameScreen);

    public void SetNotification(bool active)
    {
        foreach (var image in ImageNotifications)
            image.IsEnabled = active;
    }

    protected override void Enabled()
    {
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        // news also arrive while the player stays on a screen
        TimeController.OnTickAction += Init;
        Init();
    }

    protected override void Disabled()
    {
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        TimeController.OnTickAction -= Init;
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen) =>
        SetNotification(gameScreen != NotificationGameScreen && HasNews);
}
