namespace Marchwyn.UI;

/// <summary>All items of a chest as cards, side by side.</summary>
public sealed class ChestItemRow : Component
{
    private const float DealSeconds = 0.4f;
    private const float MaxCardScale = 1.5f;
    private const float Pitch = 188;

    public Template SkillCardTemplate { get; set; }
    public Template CurrencyCardTemplate { get; set; }

    /// <summary>
    /// Spreads the cards from where the last item was revealed: its card shrinks into the row, and the others come out
    /// from behind it.
    /// </summary>
    public Tween Deal(IReadOnlyList<ChestItem> items, Vector3 start, float startScale)
    {
        Helpers.ClearSlot(Object);
        Object.SetActive(true);
        float scale = Math.Min(MaxCardScale, Object.Rect.Width / (Pitch * items.Count));
        var deal = Tweens.Sequence(this);
        foreach (var (index, item) in items.Index())
        {
            var card = CreateCard(item, startScale);
            card.Position = start;
            if (index < items.Count - 1)
                card.LocalScale = new Vector3(scale);
            var place = new Vector2((index - (items.Count - 1) / 2f) * Pitch * scale, 0);
            deal.Insert(0, card.Rect.MoveTo(place, DealSeconds).Ease(Ease.OutQuint));
            deal.Insert(0, card.ScaleTo(scale, DealSeconds));
        }
        return deal;
    }

    protected override void Disabled() => Helpers.ClearSlot(Object);

    // created in the size of the reveal, a card uses the pictures that were baked for that
    private SceneObject CreateCard(ChestItem item, float scale)
    {
        var template = item.IsCurrency() ? CurrencyCardTemplate : SkillCardTemplate;
        var card = template.Create(parent: Object, beforeActivation: card => card.LocalScale = new Vector3(scale));
        if (item.IsCurrency())
            card.GetRequired<UICurrencySkillCard>().InitSkillCard(item);
        else if (item.FindSkill() is { } skill)
            card.GetRequired<UISkillCard>().InitSkillCard(skill, isInit: true);
        return card;
    }
}
