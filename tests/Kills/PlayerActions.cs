/*
 * Simulates a player for KillTest: Act draws actions at random until one is possible and returns
 * that action's name. Everything it draws comes from the generator passed in, which Session seeds
 * with the run's number, so the killed process and its replay choose the same steps as long as the
 * game behaves alike. An action that returns false must leave the player's belongings untouched,
 * because Act then simply draws another. Flights started and chest items not yet revealed are
 * remembered between steps, so one reward can span several of them. Guards on timers and flying
 * rewards keep two changes from falling into one step.
 */
namespace Marchwyn.Tests.Kills;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;
using SlotState = Marchwyn.Modes.ChestSlot.ChestSlotState;

/// <summary>
/// A player who earns and spends at random. Each action returns whether it was possible, and must reach the disk as
/// one step.
/// </summary>
internal sealed class PlayerActions(RandomNumbers random, FakeTimeProvider clock)
{
    /// <summary>
    /// At 0.04 s a frame, WatchGifts lets at most one second of game time pass.
    /// </summary>
    private const int WatchedFrames = 25;

    private static readonly RewardType[] RewardTypes =
    [
        RewardType.Gold,
        RewardType.Rubies,
        RewardType.Globes,
        RewardType.XP,
    ];

    /// <summary>
    /// Numbers that PendingRewards.Add returned, landed in the order they were started. They live
    /// in memory only, so a restarted session begins with none, whatever its save holds.
    /// </summary>
    private readonly Queue<int> flights = [];
    /// <summary>
    /// Content of the chest opened last, which RevealItem hands over item by item. Opening another
    /// chest replaces the whole queue.
    /// </summary>
    private Queue<ChestItem> hiddenItems = [];

    /// <summary>
    /// These controllers are looked up at each use and not stored: KillTest plays several sessions
    /// in one process, and a static copy would outlive its session.
    /// </summary>
    private static SkillCardController Cards => SkillCardController.Instance;
    private static ChestController Chests => ChestController.Instance;
    private static LeagueDataController League => LeagueDataController.Instance;
    private static bool IsInShop => MainUIController.Instance.CurrentGameScreen == GameScreen.Shop;

    // two timers could end in one frame, and that would be two steps
    private static bool IsTimerFree =>
        Chests.CanStartOpen() && !Cards.GetAllSkillDatas().Exists(static card => card.IsUpgrading);

    // it lands when a chest's screen opens, and that would be a second step
    private static bool IsQuestRewardFlying =>
        QuestController.Instance.QuestList.Quests.Exists(static quest => quest.IsRewardWaiting);

    /// <summary>Does something that is possible now, and returns its name.</summary>
    public string Act()
    {
        // The position in this array is what the generator draws, so adding, removing or moving an
        // entry changes what a given seed plays. Entries have to be named methods, as Act returns
        // the method's name and KillTest compares it with that of Pause.
        Func<bool>[] actions =
        [
            CollectCoin,
            StartFlight,
            LandFlight,
            Pause,
            WaitForTimer,
            WearCard,
            RepairCard,
            UpgradeCard,
            SkipUpgrade,
            RentHero,
            WinChest,
            StartChest,
            SkipChest,
            OpenChest,
            RevealItem,
            ClaimQuest,
            BuyItem,
            ReceiveGift,
            QueueGifts,
            OpenShop,
            WatchGifts,
            LandQuestReward,
            EndSeason,
            CollectRankReward,
            WinMission,
            OpenMissionChest,
            BookPoints,
            TakePrestige,
            ChangeName,
        ];
        // screens and sounds draw from the chests' generator too, and not alike in every run
        RandomNumbers.Shared.Seed(random.Range(0, int.MaxValue));
        var action = Pick(actions);
        // Ends because some actions, such as CollectCoin and BookPoints, are possible at any time.
        // Refused tries use up random numbers too, so the conditions must give the same answers in
        // the replay.
        while (!action())
            action = Pick(actions);
        return action.Method.Name;
    }

    /// <summary>
    /// Goes ahead on a draw below 0.3. Once a later step has begun, KillTest.Replay forgets all
    /// states before the pause, so everything owned must be on the disk when this returns. It is
    /// public for the sake of that comparison.
    /// </summary>
    public bool Pause() =>
        Try(
            random.Value < 0.3f,
            static () =>
            {
                World.Current.Pause(true);
                World.Current.Pause(false);
            }
        );

    /// <summary>
    /// The condition is evaluated before this method is entered, the action after it. Some callers
    /// rely on that and pass a call that already does the work as the condition.
    /// </summary>
    private static bool Try(bool isPossible, Action action)
    {
        if (isPossible)
            action();
        return isPossible;
    }

    private static ChestSlot? FindSlot(SlotState state) => Chests.Slots.FirstOrDefault(slot => slot.SlotState == state);

    private static bool CanPay(Reward price) => IABController.CanPurchaseItem(price.RewardType, price.RewardValue);

    /// <summary>
    /// The list must not be empty, since no index would be valid. Callers check first or rely on a
    /// list that has entries.
    /// </summary>
    private T Pick<T>(IReadOnlyList<T> items) => items[random.Range(0, items.Count)];

    /// <summary>
    /// Considers only cards the player owns. The list pattern turns an empty result into null, so
    /// Pick is never called without a candidate.
    /// </summary>
    private ActiveSkillData? PickCard(Predicate<ActiveSkillData> fits) =>
        Cards.GetAllSkillDatas().FindAll(card => card.Amount > 0 && fits(card)) is [_, ..] cards ? Pick(cards) : null;

    private bool CollectCoin()
    {
        CurrencyGold.AddGold(random.Range(1, 500));
        QuestController.Instance.CheckQuests(QuestType.Collect, QuestTargetType.Gold, 1);
        // Neither this action nor ChangeName wraps its change in a Commit. Both let one frame pass
        // before the step ends, so what the game does in that frame still belongs to the step.
        World.Current.Advance(0.04);
        return true;
    }

    /// <summary>
    /// Books a reward as waiting without granting it. LandFlight grants it in a later step, and a
    /// kill between the two leaves a reward that the next start has to pay.
    /// </summary>
    private bool StartFlight()
    {
        flights.Enqueue(PendingRewards.Add(new Reward(Pick(RewardTypes), random.Range(1, 100), "")));
        return true;
    }

    private bool LandFlight() => Try(flights.Count > 0, () => PendingRewards.Grant(flights.Dequeue()));

    private bool WaitForTimer() =>
        Try(
            !IsTimerFree,
            () =>
            {
                // The wait may be shorter than the timer, and still counts as a step. No frame
                // runs here, so both checks are called by hand; since UpgradeCard and StartChest
                // refuse to start a second timer, only one of them should find something finished.
                clock.Advance(TimeSpan.FromMinutes(random.Range(1, 120)));
                Cards.CheckUpgradeFinished();
                Chests.CheckChestOpeningState();
            }
        );

    private bool WearCard()
    {
        if (PickCard(static card => Cards.IsSkillCardSelected(card) || Cards.CanAddSkill(card)) is not { } card)
            return false;
        // Selecting the card and wearing it down share one commit, so a save should never show one
        // without the other.
        SaveController.Commit(() =>
        {
            Cards.AddSkillToSelection(card);
            for (int uses = random.Range(1, 12); uses > 0; uses--)
                Cards.ReduceSkillHealth(card.ID);
        });
        return true;
    }

    private bool RepairCard() =>
        PickCard(static card => card.Health < card.MaxHealth) is { } card
        && Payment.TryBuy(card.GetRepairCosts(), SinkType.RepairSkillCard, () => Cards.SetSkillHealthToMaxValue(card));

    /// <summary>
    /// The timer check comes first, so nothing is drawn for a card while a chest or another card is
    /// in progress. StartChest has the same guard.
    /// </summary>
    private bool UpgradeCard() =>
        IsTimerFree
        && PickCard(static card => !card.IsEpicSkill()) is { } card
        && Payment.TryBuy(
            new Reward(card.UpgradeCurrency, card.UpgradePrice, ""),
            SinkType.UpgradeSkill,
            card.StartSkillUpgrade
        );

    private bool SkipUpgrade() =>
        PickCard(static card => card.IsUpgrading) is { } card
        && Payment.TryBuy(
            new Reward(RewardType.Rubies, card.UpgradeSkipPrice, ""),
            SinkType.SkipUpgradeSkill,
            () => Cards.SkipUpgrade(card)
        );

    private bool RentHero()
    {
        var nation = Player.Instance.CurrentNation;
        var hero = Pick(nation.GetAllHeroes());
        var skill = Cards.GetHeroSkillDataByHeroId(hero.Id, 1);
        return Payment.TryBuy(
            new Reward(RewardType.Globes, skill.ManaCost, ""),
            SinkType.SummonHero,
            () =>
            {
                hero.SetActiveHeroSkillDataId(skill.ID);
                nation.SetCurrentHero(hero);
            }
        );
    }

    private bool WinChest() => Try(FindSlot(SlotState.Empty) is not null, () => Chests.AddChest(Pick(Chests.Chests)));

    private bool StartChest() => FindSlot(SlotState.ReadyToOpen) is { } slot && Try(IsTimerFree, slot.StartOpen);

    private bool SkipChest() => FindSlot(SlotState.IsOpening) is { } slot && Chests.SkipOpening(slot);

    /// <summary>
    /// CollectChest is called as the condition of Try, so it has already run when the content is
    /// copied. The checks before it must stay in front, as they keep it from running while a quest
    /// reward is in flight.
    /// </summary>
    private bool OpenChest() =>
        !IsQuestRewardFlying
        && FindSlot(SlotState.Opened) is { } slot
        && Try(Chests.CollectChest(slot), () => hiddenItems = new(Chests.OpeningContent));

    private static bool WinMission() =>
        Try(Chests.ChestMission.GetProgress() < 1, static () => Chests.IncreaseChestMissionProgress(1));

    private bool OpenMissionChest() =>
        !IsQuestRewardFlying && Try(Chests.CollectMissionChest(), () => hiddenItems = new(Chests.OpeningContent));

    /// <summary>
    /// Hands over one item a step, so a kill can fall between two items of the same chest.
    /// </summary>
    private bool RevealItem() => Try(hiddenItems.Count > 0, () => hiddenItems.Dequeue().GiveContentToPlayer());

    private bool ClaimQuest()
    {
        var quests = QuestController.Instance;
        // Pick sits inside the action, so it runs only when a quest is done and the list has
        // entries.
        return Try(quests.HasDoneQuests(), () => Pick(quests.GetListOfDoneQuests()).Claim());
    }

    /// <summary>
    /// Clears the way for OpenChest, OpenMissionChest and BuyItem, which refuse while a quest
    /// reward is waiting. Try(true, ...) merely turns the call into a result for the condition.
    /// </summary>
    private bool LandQuestReward() =>
        QuestController.Instance.QuestList.Quests.Find(static quest => quest.IsRewardWaiting) is { } quest
        && Try(true, () => QuestController.Instance.GiveQuestRewardToPlayer(quest));

    // with an earlier gift in flight, its landing and the next popup could share a frame
    private bool QueueGifts() =>
        Try(
            !DailyRewardController.Instance.IsShowingRewards && !Belongings.Read().HasWaitingRewards,
            () =>
                SaveController.Commit(() =>
                {
                    // Both gifts are queued in one commit, so the save has to show both or
                    // neither. WatchGifts lets them leave the queue later.
                    DailyRewardController.GiveUserReward(RewardType.Gold, random.Range(1, 100), false);
                    DailyRewardController.GiveUserReward(RewardType.Rubies, random.Range(1, 10), false);
                })
        );

    /// <summary>A screen over which gifts are shown.</summary>
    private bool OpenShop() =>
        Try(
            !IsInShop,
            static () => SaveController.Commit(static () => MainUIController.Instance.OpenScreen(GameScreen.Shop))
        );

    /// <summary>Closes popups until something changes: a gift leaves the queue, or lands.</summary>
    private bool WatchGifts()
    {
        // Several frames run below, and a timer that ended in one of them would be a second change
        // in this step.
        if (!IsInShop || !IsTimerFree)
            return false;
        var (popups, before) = (UIFeedbackController.Instance, Belongings.Read());
        // Stops after the first frame that changed the belongings, so one step holds one change.
        // If nothing changes, the step still counts.
        for (int frame = 0; frame < WatchedFrames && Belongings.Read() == before; frame++)
        {
            if (popups.IsAnyFeedbackScreenOpen())
                popups.CloseFeedbackScreen();
            World.Current.Advance(0.04);
        }
        return true;
    }

    private bool BuyItem()
    {
        // Items without a price are left out. Whether the player can pay is tested before
        // Purchase, because its outcome is not looked at.
        var item = Pick(IABController.Instance.DefaultIABItems.FindAll(static item => item.Price > 0));
        return Try(
            !IsQuestRewardFlying && CanPay(item.GetPrice()),
            () => IABController.Instance.Purchase(item.ProductID)
        );
    }

    private bool EndSeason() =>
        Try(
            random.Value < 0.2f,
            () =>
            {
                // Stands in for the server's answer at the end of a season, with a random group
                // and place. It is passed as if it came from the server, since the session runs
                // without one.
                var group = new JSONObject { ["id"] = random.Range(1, int.MaxValue), ["league"] = "1-1" };
                var result = new JSONObject { ["finalChunk"] = group, ["position"] = random.Range(1, 5) };
                League.ParseLeagueData(new JSONObject { ["result"] = result }, fromServer: true);
            }
        );

    private bool CollectRankReward() =>
        Try(PendingLeagueResults.First is not null, static () => League.GetAndAddRankReward());

    private bool BookPoints()
    {
        // The amount must be set first, as BookLeaguePoints takes no argument.
        GameController.Instance.LeaguePointsToAddToUser = (uint)random.Range(1, 100);
        GameController.Instance.BookLeaguePoints();
        return true;
    }

    /// <summary>
    /// Goes ahead on a draw below 0.2; otherwise Act draws anew, so it happens far less often than
    /// actions without a condition.
    /// </summary>
    private bool TakePrestige() => Try(random.Value < 0.2f, LeagueDataController.TakePrestige);

    private bool ChangeName()
    {
        Player.Instance.PlayerName = $"ULF{random.Range(1, 1000)}";
        World.Current.Advance(0.04);
        return true;
    }

    private bool ReceiveGift() =>
        Try(
            random.Value < 0.2f,
            static () => Player.Instance.AddReward(new Reward(RewardType.IabItem, 1, IABController.StarterOfferId))
        );
}
