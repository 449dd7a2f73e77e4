namespace Marchwyn.SwarmLogic;

/// <summary>The skill cards that an army has equipped, and the card that a live mission lends it.</summary>
/// <param name="skillFor">The component that a card of this type activates.</param>
internal sealed class SkillLoadout(Func<ActiveSkillType, ActiveSkill?> skillFor)
{
    private readonly List<ActiveSkill> activeSkills = [];

    // the army's own card, while a lent one takes its place
    private ActiveSkillData? replacedCard;

    /// <summary>In the order in which they were equipped; the list itself.</summary>
    public List<ActiveSkill> Skills => activeSkills;

    /// <summary>The ids of the army's own cards, as they were before a live mission lent it one.</summary>
    public IEnumerable<int> OwnCardIds =>
        activeSkills
            .Select(static skill => skill.GetActiveSkillData())
            .Where(static card => !card.IsTemporaryAdded)
            .Select(card => card.SkillType == replacedCard?.SkillType ? replacedCard.ID : card.ID);

    public ActiveSkill? Find(ActiveSkillType type)
    {
        foreach (var skill in activeSkills)
        {
            if (skill.GetActiveSkillData().SkillType == type)
                return skill;
        }
        return null;
    }

    /// <summary>Adds the card, or replaces the equipped one of its type.</summary>
    public void Equip(ActiveSkillData card)
    {
        if (skillFor(card.SkillType) is not { } skill)
            return;
        skill.InitSkillData(card);
        if (!activeSkills.Contains(skill))
            activeSkills.Add(skill);
    }

    /// <summary>False when no card of this type is equipped.</summary>
    public bool Remove(ActiveSkillType type)
    {
        if (Find(type) is not { } skill)
            return false;
        activeSkills.Remove(skill);
        skill.ResetSkillData();
        // a card that breaks or is swapped during the mission doesn't return after it
        if (replacedCard?.SkillType == type)
            replacedCard = null;
        return true;
    }

    /// <summary>Equips a copy of the card for a live mission; false when the army's own is as good.</summary>
    public bool Lend(ActiveSkillData card)
    {
        var ownCard = Find(card.SkillType)?.GetActiveSkillData();
        if (ownCard?.ID >= card.ID)
            return false;
        var copy = card.CopyValues();
        copy.IsTemporaryAdded = ownCard is null;
        replacedCard = ownCard;
        Equip(copy);
        return true;
    }

    /// <summary>Equips the card again that <see cref="Lend"/> replaced; false when it replaced none.</summary>
    public bool RestoreReplacedCard()
    {
        if (replacedCard is not { } card)
            return false;
        Equip(card);
        replacedCard = null;
        return true;
    }
}
