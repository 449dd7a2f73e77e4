namespace Marchwyn.UI;

/// <summary>The shop's list of one category. It is rebuilt whenever it is shown, and hides if it has no items.</summary>
public sealed class UIShopContent : Component
{
    private const float FrameHeight = 120;

    public Enums.IABCategory Category { get; set; }
    public SceneObject TransformContent { get; set; }

    /// <summary>The template of an entry, with a <see cref="UIShopEntry"/>.</summary>
    public Template UiShopEntry { get; set; }

    public static void CreatShopEntry(Template template, SceneObject content, IABItem item) =>
        template.Create<UIShopEntry>(parent: content).InitShopEntry(item);

    public IEnumerator<Wait> SetContent()
    {
        var items = IABController.Instance.GetInAppProductListOfIabCategory(Category);
        if (items.Count == 0)
        {
            Object.SetActive(false);
            yield break;
        }
        foreach (var item in items)
            CreatShopEntry(UiShopEntry, TransformContent, item);
        yield return Wait.EndOfFrame;
        Object.Rect.Height = TransformContent.Rect.Height + FrameHeight;
    }

    protected override void Enabled()
    {
        Helpers.ClearSlot(TransformContent);
        StartRoutine(SetContent());
    }
}
