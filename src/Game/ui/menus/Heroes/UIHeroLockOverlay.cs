/*
 * Checks the lock when enabled and again on each change of screen, and shows the cover only if
 * heroes are locked and the hero screen is open.
 */
namespace Marchwyn.UI;

/// <summary>Covers the hero screen until the player's level unlocks heroes.</summary>
public sealed class UIHeroLockOverlay : Component
{
    public SceneObject? UnlockObject { get; set; }
    public Text UnlockText { get; set; }

    public void InitScreen(GameScreen currentGameScreen)
    {
        bool isLocked = !Player.Instance.IsHeroLogicUnlocked();
        UnlockObject?.SetActive(isLocked && currentGameScreen == GameScreen.Hero);
        if (isLocked)
            UnlockText.Value = Helpers
                .GetLocalizedString("Panel.Overlay.Hero.Description")
                .Replace("[LEVEL]", $"{Balancing.Instance.HeroUnlockLevel}");
    }

    protected override void Enabled()
    {
        // The event tells of later changes only, so the screen that is already open is passed in
        // by hand.
        InitScreen(MainUIController.Instance.CurrentGameScreen);
        MainUIController.OnGameScreenChanged += InitScreen;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= InitScreen;
}
