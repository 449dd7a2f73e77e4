namespace Marchwyn.UI;

/// <summary>A tab of the menus' bottom bar. It has a padlock as long as its screen can't be opened.</summary>
public sealed class UIMainBarButton : Component
{
    private const float RattleSeconds = 0.4f;

    private static readonly Vector3 Rattle = new(0, 0, 18);

    private Toggle toggle;

    public GameScreen TargetScreen { get; set; }
    public Image SelectedImage { get; set; }
    public Image Icon { get; set; }
    public SceneObject Padlock { get; set; }

    public GameScreen GetGameScreen() => TargetScreen;

    protected override void Created()
    {
        toggle = Object.Need<Toggle>();
        toggle.Changed += OnSelect;
    }

    protected override void Enabled()
    {
        bool isLocked = !MainUIController.Instance.CanOpen(TargetScreen);
        toggle.IsInteractable = !isLocked;
        Padlock.SetActive(isLocked);
        Icon.Grey = isLocked ? 1 : 0;
        HandleOnGameScreenChanged(MainUIController.Instance.CurrentGameScreen);
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    protected override void PointerClicked(Touch touch)
    {
        if (Padlock.IsActive)
            Padlock.PunchRotation(Rattle, RattleSeconds);
    }

    // the one that goes off for another has nothing to open
    private void OnSelect(bool on)
    {
        if (on)
            MainUIController.Instance.OpenScreen(TargetScreen);
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        bool isSelected = gameScreen == TargetScreen;
        // other buttons lead to screens, too
        toggle.IsOn = isSelected;
        SelectedImage.Sprite = AtlasManager.Instance.GetUIAtlasSprite(
            AtlasType.MainUI,
            isSelected ? "MainUISidebarButton_Active" : "MainUISidebarButton"
        );
    }
}
