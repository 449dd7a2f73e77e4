namespace Marchwyn.UI;

/// <summary>One number of a card, and what its next tier adds to it.</summary>
public sealed class CardStatLabel : Component
{
    public CardStat Stat { get; set; }
    public Text Title { get; set; }
    public Text Amount { get; set; }
    public Text Gain { get; set; }

    public void Show(ActiveSkillData card, ActiveSkillData nextTier)
    {
        string term = Stat == CardStat.Power ? $"CardStat.Power.{card.SkillType}" : $"CardStat.{Stat}";
        string? unit =
            Stat == CardStat.Cooldown ? Texts.Get("CardStat.Seconds")
            : Stat == CardStat.Power ? SkillCardKind.Find(card.SkillType)?.PowerUnit
            : "";
        int gain = Stat == CardStat.UsesLeft || nextTier.ID == 0 ? 0 : GetValue(nextTier) - GetValue(card);
        Title.Value = Texts.Get(term);
        Amount.Value = $"{GetValue(card)}{unit}";
        Gain.Value = gain == 0 ? "" : $"{gain:+0;-0}{unit}";
    }

    private int GetValue(ActiveSkillData card) =>
        Stat switch
        {
            CardStat.Cooldown => card.CoolDown,
            // the health of a card without a copy is that of its next one
            CardStat.UsesLeft when card.Amount == 0 => 0,
            CardStat.UsesLeft => (int)MathF.Ceiling((float)card.Health / Math.Max(card.UsageCost, 1)),
            _ => SkillCardKind.Find(card.SkillType)?.GetPower(card) ?? 0,
        };
}

public enum CardStat
{
    Power,
    Cooldown,
    UsesLeft,
}
