namespace Marchwyn.UI;

/// <summary>The shop's board of free-rubies tasks. It lists those whose service is there, and hides without any.</summary>
public sealed class FreeRubiesList : Component
{
    public SceneObject Board { get; set; }
    public SceneObject Rows { get; set; }

    /// <summary>A row with a <see cref="GuiPreOfferwallEntry"/>.</summary>
    public Template RowTemplate { get; set; }

    /// <summary>Opens the shop, at the board if it has one.</summary>
    public static void OpenInShop()
    {
        var screens = MainUIController.Instance;
        screens.OpenScreen(GameScreen.Shop, Enums.IabShopType.CurrencyRubies, Enums.IABCategory.Rubypack);
        if (screens.PanelShop.GetRequired<FreeRubiesList>() is { Board.IsActive: true } list)
            screens.PanelShop.GetRequired<UIShop>().ScrollTo(list.Board);
    }

    protected override void Enabled()
    {
        Helpers.ClearSlot(Rows);
        bool hasTasks =
            PreOfferwallController.Instance.Exists()
            && Array.Exists(Enum.GetValues<PreOfferwallType>(), PreOfferwallController.IsAvailable);
        Board.SetActive(hasTasks);
        if (!hasTasks)
            return;
        var controller = PreOfferwallController.Instance;
        foreach (
            var task in controller.GetOfferList().Where(static task => PreOfferwallController.IsAvailable(task.Type))
        )
        {
            var row = RowTemplate.Create<GuiPreOfferwallEntry>(parent: Rows);
            row.Init(task, controller.GetOfferwallEntryInfo(task.Type));
        }
        // again, so that the new rows hear how much of their wait is left
        controller.CheckForFinishedTasks();
    }
}
