/*
 * Fills a grid with one sample card per skill record, then reuses some samples for the widget
 * variants, and also fills an empty slot and a currency card. CreateSample puts a copy of each
 * record into the state that the id lists ask for. After that, Frame only listens for the digits 1
 * to 5 and plays animations on the cards built at the start.
 */
namespace Marchwyn.Playground;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.UI;

/// <summary>Shows copies of all cards and the variants of their widget; the digits play the animations.</summary>
public sealed class CardGallery : Component
{
    private const int LockedLevel = 99;

    /// <summary>
    /// In grid order, by rising star count. The variants and the flying card take their data from
    /// here.
    /// </summary>
    private readonly List<UISkillCard> cards = [];

    public SceneObject Grid { get; set; }
    public Template Card { get; set; }
    public Template FlyingCard { get; set; }
    public List<UISkillCard> Variants { get; set; }
    public UISkillCard EmptySlot { get; set; }
    public UICurrencySkillCard Currency { get; set; }

    /// <summary>Ids of the cards that are shown in these states.</summary>
    public List<int> Locked { get; set; }
    public List<int> Upgrading { get; set; }
    public List<int> UsedUp { get; set; }
    public List<int> New { get; set; }
    public List<int> Worn { get; set; }

    protected override void Started()
    {
        // Has to run first, because the code below relies on the controller instances.
        OfflineRoom.LoadControllers();
        var collection = SkillCardController.Instance;
        // The sort is stable, so cards with equal stars keep the order of the collection.
        foreach (var record in collection.GetAllSkillDatas().OrderBy(static card => card.Stars))
        {
            var sample = CreateSample(record);
            // Cards with three stars also join the selection, before their widget is initialised.
            if (record.Stars == 3)
                collection.AddSkillToSelection(sample);
            cards.Add(Card.Create<UISkillCard>(parent: Grid));
            cards[^1].InitSkillCard(sample, isInit: true);
        }
        // Pairs variants with cards from the thirteenth on and stops at the shorter list: with 15
        // cards, only the first three variants are filled.
        foreach (var (variant, sample) in Variants.Zip(cards.Skip(12)))
            variant.InitSkillCard(sample.GetActiveSkillData()!, isInit: true); // filled above
        EmptySlot.InitSkillCard(collection.GetNoneSkill(), isInit: true);
        Currency.InitSkillCard(new ChestItem { ItemType = RewardType.Gold, RndValue = 250 });
    }

    protected override void Frame()
    {
        var input = World.Current.Input;
        if (input.WasKeyPressed("1"))
            cards.ForEach(static card => card.PunchHighlightCard());
        if (input.WasKeyPressed("2"))
            cards.ForEach(static card => card.SetState(!card.IsFold, isInit: false));
        if (input.WasKeyPressed("3"))
            cards.ForEach(static card => card.AppearCard());
        if (input.WasKeyPressed("4"))
            cards.ForEach(static card => card.SpinCard());
        // Flies from the first card of the grid to the last, so the grid must not be empty.
        if (input.WasKeyPressed("5"))
            Fly(cards[0], cards[^1]);
    }

    /// <summary>
    /// Applies the id lists to a copy, so that the samples' values are not written to the
    /// collection's record. An id may be in several lists; the upgrade comes last, on top of the
    /// other settings.
    /// </summary>
    private ActiveSkillData CreateSample(ActiveSkillData record)
    {
        var sample = record.CopyValues();
        sample.UnlockLevel = Locked.Contains(sample.ID) ? LockedLevel : 0;
        sample.Amount = UsedUp.Contains(sample.ID) ? 0 : RandomNumbers.Shared.Range(2, 14);
        int threshold = Balancing.Instance.MinSkillHealthForRepair;
        // A worn card gets exactly the repair threshold. The others get at least one more, because
        // the 1 is added after the draw.
        sample.Health = Worn.Contains(sample.ID)
            ? threshold
            : RandomNumbers.Shared.Range(threshold, sample.MaxHealth) + 1;
        if (New.Contains(sample.ID))
            sample.State = ActiveSkillData.SkillState.IsNew;
        if (!Upgrading.Contains(sample.ID))
            return sample;
        sample.StartSkillUpgrade();
        // Moves the start back by a third of the duration, so the upgrade appears under way: one
        // of 90 seconds looks as if it began 30 seconds ago.
        sample.UpgradeStartTime -= TimeSpan.FromSeconds(sample.UpgradeDurationInSeconds / 3);
        return sample;
    }

    /// <summary>
    /// The flying copy shows the data of the card it flies to, not of the one it leaves.
    /// </summary>
    private void Fly(UISkillCard from, UISkillCard to)
    {
        var flying = FlyingCard.Create<UIFlyingSkillCard>(parent: Object);
        flying.InitSkillCard(to.GetActiveSkillData()!, isInit: true); // all cards of the grid are filled
        flying.PlayFlyingSkillCardAnimation(from.Object.Position, to.Object.Position, 0.7f, 0.3f);
    }
}
