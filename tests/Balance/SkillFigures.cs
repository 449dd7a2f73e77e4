namespace Marchwyn.Tests.Balance;

using Marchwyn.ActiveSkills;

/// <summary>
/// Compares cards and heroes in matches of seven equally good armies: six have one skill each, of the same stars, and
/// one has none. Attacks beat others and defences save from defeats, so the ratio of both tells what a skill is worth.
/// <list type="bullet">
/// <item>A skill is useless if its army has no better ratio than the one without a skill.</item>
/// <item>It wins alone if its army wins more than a quarter of the missions; the fair share is an eighth.</item>
/// </list>
/// </summary>
internal sealed class SkillFigures(int matches, int processes)
{
    private const int NoSkill = 0;
    private const int CardStars = 4,
        HeroStars = 3;
    private const double MaxWins = 0.25;

    public void ReportCards() =>
        Compare(
            "card",
            [.. SkillCardController.SkillList.Select(static type => ($"{type}", MatchSetup.GetCard(type, 1)))],
            CardStars
        );

    public void ReportHeroes() =>
        Compare(
            "hero",
            [
                .. MatchSetup.AllHeroes.Select(static id =>
                    ($"{(ActiveSkillType)id}", 2001 + 10 * (id - MatchSetup.AllHeroes[0]))
                ),
            ],
            HeroStars
        );

    /// <summary>The ids are those of the skills with one star; the others follow them.</summary>
    private void Compare(string kind, List<(string Name, int Id)> skills, int stars)
    {
        var levels = Enumerable
            .Range(0, stars)
            .Select(star => Play([NoSkill, .. skills.Select(skill => skill.Id + star)]))
            .ToList();
        var all = levels.SelectMany(static level => level).ToList();
        double missions = all.Sum(static match => match.Missions.Count);
        Report.Title(
            $"One {kind} alone: armies beaten for each defeat, beside an army without any ({all.Count} matches)"
        );
        double none = GetRatio(Find(all, NoSkill));
        Report.Note($"without any {none:0.00}, by stars {Describe(_ => NoSkill)}");
        foreach (var (name, id) in skills)
        {
            var armies = Enumerable.Range(id, stars).SelectMany(skill => Find(all, skill)).ToList();
            Report.AtLeast(name, GetRatio(armies), none, "0.00");
            Report.AtMost("  missions won", armies.Sum(static army => army.MissionsWon) / missions, MaxWins);
            Report.Note($"  by stars {Describe(star => id + star)}");
        }

        string Describe(Func<int, int> getId) =>
            string.Join(", ", levels.Select((level, star) => $"{GetRatio(Find(level, getId(star))):0.00}"));
    }

    private static IEnumerable<Contender> Find(IEnumerable<MatchResult> results, int skillId) =>
        results.SelectMany(static match => match.Contenders).Where(army => army.SkillId == skillId);

    private static double GetRatio(IEnumerable<Contender> armies) =>
        (double)armies.Sum(static army => army.ArmiesBeaten) / armies.Sum(static army => army.Defeats);

    private List<MatchResult> Play(int[] skills) =>
        GameWorkers.Play<MatchSetup, MatchResult>([.. MatchSetup.Contests(skills, matches)], processes);
}
