namespace Marchwyn.Tests.Month;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Microsoft.Extensions.Time.Testing;

/// <summary>
/// The first days of a new player who pays no money. The caller gives what each match earns; the game's own controllers
/// and the real league do the rest. No frame runs meanwhile.
/// </summary>
internal sealed class Month(FakeTimeProvider clock, LeagueServer league, RandomNumbers random)
{
    private const int MissionsPerMatch = 3;

    /// <summary>With the way through the menus.</summary>
    private static readonly TimeSpan MatchDuration = TimeSpan.FromMinutes(8);

    private readonly SensiblePlayer player = new();
    private int upgrades;
    private bool isArmed = true;

    public List<Day> Days { get; } = [];

    private static ChestController Chests => ChestController.Instance;
    private static SkillCardController Cards => SkillCardController.Instance;
    private static QuestController Quests => QuestController.Instance;

    /// <param name="draw">Gives the next match of a player of this level.</param>
    public void Play(int days, int matchesPerDay, Func<int, MatchEarnings> draw)
    {
        SkillCardController.OnUpgradeFinished += (_, _) => upgrades++;
        FinishTutorial();
        HashSet<string> known = [.. Collection.Items];
        var noon = clock.GetUtcNow().Date.AddHours(12);
        for (int day = 1; day <= days; day++)
        {
            PlaySitting(matchesPerDay / 2, draw);
            PassUntil(noon.AddHours(7));
            PlaySitting(matchesPerDay - matchesPerDay / 2, draw);
            Days.Add(new Day(day, upgrades, isArmed, [.. Collection.Items.Where(known.Add)]));
            (upgrades, isArmed) = (0, true);
            noon = noon.AddDays(1);
            PassUntil(noon);
            Quests.CheckQuests(QuestType.Play, QuestTargetType.Day, day);
        }
    }

    /// <summary>Brings the profile into the state in which the tutorial leaves it.</summary>
    private void FinishTutorial()
    {
        Level.ResetLevel();
        Level.AddXp(Level.GetRequiredXpForLevel(2) + Level.GetRequiredXpForLevel(3) / 5);
        Chests.AddTutorialChest();
        Chests.Slots[0].StartOpen();
        Pass(TimeSpan.FromMinutes(1));
        player.TakeRewards();
        var sword = Cards.GetSkillDataById((int)ActiveSkills.Sword_Tier1);
        Payment.TryBuy(
            new Reward(sword.UpgradeCurrency, sword.UpgradePrice, ""),
            SinkType.UpgradeSkill,
            static () => { }
        );
        Payment.TryBuy(
            new Reward(RewardType.Rubies, sword.UpgradeSkipPrice, ""),
            SinkType.SkipUpgradeSkill,
            () => Cards.FinishUpgrade(sword)
        );
        SpecialOfferController.CheckStarterPackageOffer(show: false);
        LeagueDataController.Instance.StartBotLeague();
    }

    private void PlaySitting(int matches, Func<int, MatchEarnings> draw)
    {
        league.Visit();
        for (int match = 0; match < matches; match++)
        {
            player.TakeRewards();
            player.Prepare();
            isArmed &= SensiblePlayer.IsArmed;
            Pass(MatchDuration);
            PlayMatch(draw(Level.PlayerLevel));
        }
        player.TakeRewards();
        player.Prepare();
    }

    private void PlayMatch(MatchEarnings earnings)
    {
        var balancing = Balancing.Instance;
        Quests.CheckQuests(QuestType.Use, QuestTargetType.Skill, 1);
        UseCards(earnings);
        var value = balancing.InGameLevelGoldValue;
        for (int coin = 0; coin < earnings.Coins; coin++)
            CurrencyGold.AddGold((int)MathF.Round(random.Range(value.X, value.Y)));
        Quests.CheckQuests(QuestType.Collect, QuestTargetType.Gold, earnings.Coins);
        int points = 0;
        for (int mission = 0; mission < MissionsPerMatch; mission++)
        {
            bool isWon = mission < earnings.MissionsWon;
            points += isWon ? balancing.LeaguePointsForMatchWin : balancing.LeaguePointsForMatchParticipation;
            Chests.AddChest(
                Chests.GetChestOfType(isWon ? balancing.MissionWonChestType : balancing.MissionLostChestType)
            );
        }
        Chests.IncreaseChestMissionProgress(earnings.MissionsWon);
        Quests.CheckQuests(QuestType.Play, QuestTargetType.OnlineMatch, 1);
        league.Book(points);
    }

    /// <summary>The kills are spread evenly over the uses.</summary>
    private static void UseCards(MatchEarnings earnings)
    {
        const int LentStars = 3;
        int stars = earnings.LentShots * LentStars;
        for (int use = 0; use < earnings.CardUses; use++)
        {
            var equipped = Cards.GetCurrentSelectedSkillCards();
            var card = equipped[use % equipped.Count];
            stars += card.Stars;
            Cards.ReduceSkillHealth(card.ID);
            int kills = earnings.Kills * (use + 1) / earnings.CardUses - earnings.Kills * use / earnings.CardUses;
            for (; kills > 0; kills--)
                equipped.ForEach(static card => card.RestoreHealth());
        }
        Level.AddXp(stars * Balancing.Instance.XpForSkillUsageMultipliedWithStars);
    }

    private void PassUntil(DateTime time) => Pass(time - clock.GetUtcNow().UtcDateTime);

    private void Pass(TimeSpan time)
    {
        clock.Advance(time);
        Chests.CheckChestOpeningState();
        Cards.CheckUpgradeFinished();
        Player.Instance.CurrentNation.HeroTimer.UpdateTimer();
        SpecialOfferController.CheckActiveOfferEnded();
    }
}
