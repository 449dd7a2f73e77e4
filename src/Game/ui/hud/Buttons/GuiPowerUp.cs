/*
 * Swaps the power-up button and the potion-wheel button for the local army. Enabling, a received
 * power-up and a changed mission run SetPowerUpAndPotionButton as a routine, which waits for the
 * swarms controller and then shows one of the two or neither. Frame refreshes only the look of a
 * visible power-up button. The goat and potion-wheel handlers switch the buttons directly, without
 * that wait.
 */
namespace Marchwyn.UI;

using static Marchwyn.ConquerObject.PowerUp;

/// <summary>Shows the power-up that the local army holds, or the potion-wheel button in its place.</summary>
public sealed class GuiPowerUp : Component
{
    private const float PollSeconds = 0.01f;
    /// <summary>
    /// Init passes this in place of an actor number, to get past the filter on groupId.
    /// </summary>
    private const int AnyArmy = -1;

    public Button PowerUpButton { get; set; }
    public Image PowerUpButtonImage { get; set; }
    public Button PotionWheelButton { get; set; }
    public Button PotionWheelCloseButton { get; set; }

    /// <summary>Switched on when a power-up is received.</summary>
    public SceneObject? StartFx { get; set; }

    /// <summary>The key cap, shown while the key works.</summary>
    public SceneObject KeyHint { get; set; }

    public Sprite BoidMagnetSprite { get; set; }
    public Sprite BombSprite { get; set; }
    public Sprite PowerStarSprite { get; set; }

    private static SwarmGroupController? LocalArmy => SwarmGroupController.Instance.OrNull();

    /// <summary>
    /// A missing army counts as holding nothing.
    /// </summary>
    private static PowerUpType HeldPowerUp => LocalArmy?.CurrentPowerUpManager.CurrentPowerUpType ?? PowerUpType.None;

    /// <summary>Shows what the army holds; it may have changed while the HUD was hidden.</summary>
    public IEnumerator<Wait> Init() => SetPowerUpAndPotionButton(HeldPowerUp, PowerUpType.None, AnyArmy);

    /// <summary>
    /// Has to be started as a routine, because an iterator's body doesn't run until it is stepped.
    /// </summary>
    public IEnumerator<Wait> SetPowerUpAndPotionButton(PowerUpType powerUp, PowerUpType powerUp2, int groupId)
    {
        // Polls without a time limit until the controller exists; the army is read only
        // afterwards, so it is the current one.
        while (!SwarmsController.Instance.Exists())
            yield return Wait.Seconds(PollSeconds);
        // With local actor 2, an event for group 5 ends here, while 2 and AnyArmy go on.
        if (groupId != AnyArmy && groupId != Multiplayer.Client.LocalPlayer.Actor)
            yield break;
        var army = LocalArmy;
        // the army's state outlasts the goat by some seconds
        bool isGoatOut = army is { IsTerrorGoatOut: true };
        bool isShown = army is not null && powerUp != PowerUpType.None && !isGoatOut;
        if (powerUp != PowerUpType.None)
        {
            StartFx?.SetActive(true);
            PowerUpButtonImage.Sprite = GetPowerUpSprite(powerUp);
        }
        bool hasPotions = TutorialController.Instance.CurrentTutorialStep >= TutorialSteps.FirstRegularMatch;
        // The first value follows the argument, while IsAnyPowerUpAvailable asks the army. With
        // None passed, nothing held, no goat out and the tutorial far enough, the potion wheel
        // shows; if the army does hold something, neither button does. While the goat is out, both
        // stay hidden.
        ShowButtons(isShown, !isShown && !isGoatOut && hasPotions && !IsAnyPowerUpAvailable());
        PotionWheelCloseButton.Object.SetActive(false);
    }

    [PublicAPI]
    public void HandleOnLiveMissionChanged() => StartRoutine(Init());

    public bool IsAnyPowerUpAvailable() => HeldPowerUp != PowerUpType.None;

    /// <summary>
    /// The magnet's sprite also serves for every type not named here.
    /// </summary>
    public Sprite GetPowerUpSprite(PowerUpType type) =>
        type switch
        {
            PowerUpType.Bomb => BombSprite,
            PowerUpType.PowerStar => PowerStarSprite,
            _ => BoidMagnetSprite,
        };

    protected override void Enabled()
    {
        PowerUpManager.OnPowerUpAvailable += HandleOnPowerUpAvailable;
        TerrorGoat.OnTerrorGoatStateChanged += HandleOnTerrorGoatStateChanged;
        MainUIController.OnPotionWheelVisibilityChanged += HandleOnPotionWheelVisibilityChanged;
        StartRoutine(Init());
    }

    protected override void Disabled()
    {
        PowerUpManager.OnPowerUpAvailable -= HandleOnPowerUpAvailable;
        TerrorGoat.OnTerrorGoatStateChanged -= HandleOnTerrorGoatStateChanged;
        MainUIController.OnPotionWheelVisibilityChanged -= HandleOnPotionWheelVisibilityChanged;
    }

    protected override void Frame()
    {
        // Whether a power-up is usable can change during play, so it is polled, but only while its
        // button shows.
        if (!PowerUpButton.Object.IsActive)
            return;
        bool isUsable = LiveMissionController.Instance.IsPowerUpUsable(HeldPowerUp);
        PowerUpButton.IsInteractable = isUsable;
        PowerUpButtonImage.Grey = isUsable ? 0 : 1;
        // Overrides the switch-on made when the power-up was received: the effect goes off while
        // the power-up can't be used.
        StartFx?.SetActive(isUsable);
        // Narrower than the button: a usable PowerStar lights the button but shows no key cap,
        // because the key serves only for bombs.
        KeyHint.SetActive(isUsable && GuiGame.Instance.IsPowerUpKeyEnabled);
    }

    private void ShowButtons(bool powerUp, bool potionWheel)
    {
        PowerUpButton.Object.SetActive(powerUp);
        PotionWheelButton.Object.SetActive(potionWheel);
    }

    private void HandleOnPowerUpAvailable(PowerUpType powerUp, PowerUpType powerUp2, int groupId) =>
        StartRoutine(SetPowerUpAndPotionButton(powerUp, powerUp2, groupId));

    private void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        // Goes by the event's isActive and not by the army's IsTerrorGoatOut, which lags behind,
        // so the buttons return at once.
        if (groupId == Multiplayer.Client.LocalPlayer.Actor)
            ShowButtons(!isActive && IsAnyPowerUpAvailable(), !isActive && !IsAnyPowerUpAvailable());
    }

    private void HandleOnPotionWheelVisibilityChanged(bool visible)
    {
        // Outside the battle screen both buttons stay as they are.
        if (MainUIController.Instance.CurrentGameScreen != GameScreen.Battle)
            return;
        PotionWheelCloseButton.Object.SetActive(visible);
        // With a power-up held, the wheel's button stays hidden even after the wheel has closed.
        PotionWheelButton.Object.SetActive(!visible && !IsAnyPowerUpAvailable());
    }
}
