/*
 * Fills the rows on each enabling, in the order in which PlayerStats returns the heroes. Rows from
 * earlier fillings are reused, and a new one is created only when they run out.
 */
namespace Marchwyn.UI;

/// <summary>Lists the heroes by how long they were played.</summary>
public sealed class UIStatsHeroUsage : Component
{
    private readonly List<UIHeroUsageEntry> rows = [];

    public Template HeroUsageEntryGo { get; set; }
    public SceneObject Content { get; set; }

    protected override void Enabled()
    {
        int row = 0;
        foreach (var (heroId, share) in PlayerStats.Instance.GetHeroTimeUsageList())
        {
            if (Player.Instance.GetNationHeroByID((Hero.HeroIds)heroId) is not { Id: not Hero.HeroIds.None } hero)
                continue;
            if (row == rows.Count)
                rows.Add(HeroUsageEntryGo.Create<UIHeroUsageEntry>(parent: Content));
            // The index advances only for a listed hero, so skipped ids leave no gap.
            rows[row++].Init(hero, share);
        }
    }
}
