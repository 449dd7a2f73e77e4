namespace Marchwyn.Modes;

using ChestSlotState = ChestSlot.ChestSlotState;

/// <summary>
/// Turns a chest into items. They are drawn and saved in the step that takes the chest or its price, so the opening
/// screen only decides when each is granted.
/// </summary>
public sealed partial class ChestController
{
    /// <summary>
    /// The items of the chest on the opening screen, which calls <see cref="ChestItem.GiveContentToPlayer"/> as it
    /// reveals each. The rest is granted when the screen is left, or at the next pause, quit or start.
    /// </summary>
    public IReadOnlyList<ChestItem> OpeningContent { get; private set; } = [];

    /// <summary>The kind of chest that a product of the shop stands for.</summary>
    public static Chest.ChestType GetChestType(string? productId) =>
        productId switch
        {
            "marchwyn.chest.bronze" => Chest.ChestType.Bronze,
            "marchwyn.chest.silver" => Chest.ChestType.Silver,
            "marchwyn.chest.gold" => Chest.ChestType.Gold,
            "marchwyn.chest.epic" => Chest.ChestType.Epic,
            "marchwyn.chest.legendary" => Chest.ChestType.Legendary,
            _ => Chest.ChestType.None,
        };

    /// <summary>Empties an opened slot and shows its chest; false in any other state.</summary>
    public bool CollectChest(ChestSlot slot)
    {
        if (slot is not { SlotState: ChestSlotState.Opened, Chest: { } chest })
            return false;
        OpenChest(chest, () => slot.SetState(ChestSlotState.Empty));
        return true;
    }

    /// <summary>Restarts a complete chest mission and shows its chest; false while it is not complete.</summary>
    public bool CollectMissionChest()
    {
        if (ChestMission.GetProgress() < 1)
            return false;
        OpenChest(ChestMission.Chest, ChestMission.ResetProgress);
        return true;
    }

    /// <summary>Takes the catalogue's price and shows the chest; a player who is short is offered the currency.</summary>
    public bool BuyChest(string productId)
    {
        if (
            GetChestByType(GetChestType(productId)) is not { } chest
            || IABController.Instance.GetItemInfo(productId) is not { } item
        )
            return false;
        var price = item.GetPrice();
        if (!Payment.TryBuyOrOfferCurrency(price, SinkType.Chest, () => DrawContent(chest, price.RewardType)))
            return false;
        IABController.LogExchange(item);
        ShowOpeningScreen(chest);
        return true;
    }

    /// <summary>Shows the chest of a product that is paid for; it takes no slot.</summary>
    [PublicAPI]
    public void PurchaseChest(string? productId)
    {
        if (GetChestByType(GetChestType(productId)) is { } chest)
            OpenChest(chest);
    }

    /// <summary>Gives the player the chest's content, and takes its price in the same step.</summary>
    public void OpenChest(Chest chest, Action? takeInReturn = null)
    {
        SaveController.Commit(() =>
        {
            takeInReturn?.Invoke();
            DrawContent(chest);
        });
        ShowOpeningScreen(chest);
    }

    /// <summary>Grants the items that have not been revealed.</summary>
    public void FinishOpening()
    {
        if (OpeningContent.Count == 0)
            return;
        SaveController.Commit(() =>
        {
            foreach (var item in OpeningContent)
                item.GiveContentToPlayer();
        });
        OpeningContent = [];
    }

    private static void ShowOpeningScreen(Chest chest) =>
        MainUIController.Instance.OpenScreen(GameScreen.OpenChest, chest);

    private void DrawContent(Chest chest, RewardType price = RewardType.None)
    {
        FinishOpening();
        var content = chest.GetRandomChestContent(price);
        content.ForEach(static item => item.Reserve());
        OpeningContent = content;
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        if (MainUIController.Instance.PreviousGameScreen == GameScreen.OpenChest)
            FinishOpening();
    }
}
