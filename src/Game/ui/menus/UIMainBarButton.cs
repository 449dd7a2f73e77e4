/*
 * Ties a toggle to one target screen in both directions. Switching the toggle on asks
 * MainUIController to open the screen, and the controller's screen event sets the toggle and its
 * background sprite in return. The lock is read on enabling, so a change in what can be opened
 * shows at the next enabling.
 */
namespace Marchwyn.UI;

/// <summary>A tab of the menus' bottom bar. It shows a padlock while its screen can't be opened.</summary>
public sealed class UIMainBarButton : Component
{
    private const float ShakeSeconds = 0.4f;

    private static readonly Vector3 ShakeAngles = new(0, 0, 18);

    private Toggle toggle;

    public GameScreen TargetScreen { get; set; }
    public Image SelectedImage { get; set; }
    public Image Icon { get; set; }
    public SceneObject Padlock { get; set; }

    public GameScreen GetGameScreen() => TargetScreen;

    protected override void Created()
    {
        toggle = Object.GetRequired<Toggle>();
        toggle.Changed += OnSelect;
    }

    protected override void Enabled()
    {
        bool isLocked = !MainUIController.Instance.CanOpen(TargetScreen);
        toggle.IsInteractable = !isLocked;
        Padlock.SetActive(isLocked);
        Icon.Grey = isLocked ? 1 : 0;
        // Screen changes that happened while the tab was disabled were not heard, so the current
        // screen is applied by hand before listening.
        HandleOnGameScreenChanged(MainUIController.Instance.CurrentGameScreen);
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    protected override void PointerClicked(PointerEvent touch)
    {
        // A locked tab's toggle can't be used, so the shaking padlock is the answer to the tap.
        if (Padlock.IsActive)
            Padlock.PunchRotation(ShakeAngles, ShakeSeconds);
    }

    // a tab that is switched off by the group opens nothing
    private void OnSelect(bool on)
    {
        if (on)
            MainUIController.Instance.OpenScreen(TargetScreen);
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        bool isSelected = gameScreen == TargetScreen;
        // screens are also opened by other buttons
        toggle.IsOn = isSelected;
        SelectedImage.Sprite = AtlasManager.Instance.GetUIAtlasSprite(
            AtlasType.MainUI,
            isSelected ? "MainUISidebarButton_Active" : "MainUISidebarButton"
        );
    }
}
