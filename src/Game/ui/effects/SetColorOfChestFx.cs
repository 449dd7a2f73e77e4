/*
 * Does two separate things: callers tint the glow through SetFXColor, and event handlers switch
 * the child objects on and off. An opened popup, a starting room connection and screens other than
 * the main screen and the shop hide the children; a closed popup shows them. The state isn't
 * stored, so the latest event decides.
 */
namespace Marchwyn.UI;

/// <summary>Tints a chest's glow by its type, and hides it under popups and other screens.</summary>
public sealed class SetColorOfChestFx : Component
{
    public Color WoodColor { get; set; } = Color.Hex("#c75600");
    public Color BronzeColor { get; set; } = Color.Hex("#ff5f00");
    public Color SilverColor { get; set; } = Color.Hex("#8bc0ff");
    public Color GoldColor { get; set; } = Color.Hex("#ff9900");
    public Color EpicColor { get; set; } = Color.Hex("#f16bff");
    public Color LegendaryColor { get; set; } = Color.Hex("#ff6400");

    /// <summary>
    /// Null stands for a type without a colour of its own, and SetFXColor then keeps the particles'
    /// tint.
    /// </summary>
    public Color? GetColor(Chest.ChestType chestType) =>
        chestType switch
        {
            Chest.ChestType.Wood or Chest.ChestType.Tutorial => WoodColor,
            Chest.ChestType.Bronze => BronzeColor,
            Chest.ChestType.Silver => SilverColor,
            Chest.ChestType.Gold => GoldColor,
            Chest.ChestType.Epic => EpicColor,
            Chest.ChestType.Legendary => LegendaryColor,
            _ => null,
        };

    public void SetFXColor(Chest.ChestType chestType)
    {
        var color = GetColor(chestType);
        foreach (var particles in Object.GetAllInChildren<ParticleSystem>())
        {
            // Matches part of the name and its case: GlowBig is tinted, glow is not.
            if (color is { } tint && particles.Name.Contains("Glow", StringComparison.Ordinal))
                particles.Tint = tint;
        }
    }

    protected override void Enabled()
    {
        UIFeedbackController.OnFeedbackScreenOpened += HandleOnFeedbackScreenOpened;
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        NetworkController.OnPrepareToConnectToRoom += HandleOnPrepareToConnectToRoom;
    }

    protected override void Disabled()
    {
        UIFeedbackController.OnFeedbackScreenOpened -= HandleOnFeedbackScreenOpened;
        UIFeedbackController.OnFeedbackScreenClosed -= HandleOnFeedbackScreenClosed;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        NetworkController.OnPrepareToConnectToRoom -= HandleOnPrepareToConnectToRoom;
        // No event arrives once unsubscribed, so the children are shown again now, ready for the
        // next enabling.
        Show(true);
    }

    private void HandleOnFeedbackScreenOpened() => Show(false);

    private void HandleOnFeedbackScreenClosed() => Show(true);

    private void HandleOnGameScreenChanged(GameScreen gameScreen) =>
        Show(gameScreen is GameScreen.MainScreen or GameScreen.Shop);

    private void HandleOnPrepareToConnectToRoom() => Show(false);

    /// <summary>
    /// Switches the children, not its own object, which has to stay enabled to hear the next event.
    /// </summary>
    private void Show(bool isShown)
    {
        foreach (var child in Object.Children)
            child.SetActive(isShown);
    }
}
