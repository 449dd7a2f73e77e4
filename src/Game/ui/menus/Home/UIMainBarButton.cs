/*
 * Ties one tab to its screen in both directions. A click only asks MainUIController to open
 * TargetScreen; the look changes when OnGameScreenChanged reports the new screen, so the tab also
 * follows changes that did not begin with a click on it.
 */
namespace Marchwyn.UI;

/// <summary>A tab of the menus' bottom bar. It opens its screen, and is enlarged while that screen is shown.</summary>
public sealed class UIMainBarButton : Component
{
    private const float ResizeSeconds = 0.16f;

    public GameScreen TargetScreen { get; set; }
    public Image SelectedImage { get; set; }
    public Rect Icon { get; set; }
    public Text Label { get; set; }

    public GameScreen GetGameScreen() => TargetScreen;

    protected override void Created() => Object.GetRequired<Button>().Click += OnSelect;

    protected override void Enabled()
    {
        // Screen changes are not heard while disabled, so the state is read afresh, and set with a
        // duration of 0 instead of the 0.16 seconds of a live switch.
        SetButton(MainUIController.Instance.CurrentGameScreen == TargetScreen, 0);
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private void OnSelect() => MainUIController.Instance.OpenScreen(TargetScreen);

    private void HandleOnGameScreenChanged(GameScreen gameScreen) =>
        SetButton(gameScreen == TargetScreen, ResizeSeconds);

    private void SetButton(bool isSelected, float seconds)
    {
        SelectedImage.Sprite = AtlasManager.FindMenuSprite(
            isSelected ? "MainUISidebarButton_Active" : "MainUISidebarButton"
        );
        Object.Rect.SizeTo(isSelected ? new Vector2(370, 124) : new Vector2(300, 106), seconds).Ease(Ease.OutBack);
        Icon.SizeTo(new Vector2(isSelected ? 106 : 78), seconds);
        // Starts from the label's present size, so a switch in the middle of a resize goes on from
        // there.
        Tweens.Number(Label.Size, isSelected ? 46 : 34, seconds, size => Label.Size = size, Label);
    }
}
