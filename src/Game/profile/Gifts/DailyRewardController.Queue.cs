namespace Marchwyn.Profile;

/// <summary>Single rewards wait in a saved queue until the reward popup can show them, one after the other.</summary>
public sealed partial class DailyRewardController
{
    public const string QueueKey = "RewardQueue";

    /// <summary>Longer than the icon's flight from the closed popup, which grants the reward as it lands.</summary>
    private const float FlightSeconds = 2;
    private const float PollSeconds = 0.1f;

    /// <summary>Time for the hero who is summoned in a lesson to make his entrance.</summary>
    private const float LessonEndSeconds = 3;

    /// <summary>A reward waits for its popup or is shown in it. Other popups of the start should wait for this.</summary>
    public bool IsShowingRewards { get; private set; }

    private static List<JSONObject> Queue
    {
        get => JSONObject.Parse(Preferences.GetText(QueueKey)) is { IsArray: true } entries ? [.. entries] : [];
        set => Preferences.SetRecord(QueueKey, JSONObject.CreateArray(value));
    }

    /// <summary>Saves the reward, and shows it as soon as no match runs and no other popup is open.</summary>
    /// <param name="rewardValue">The amount; for a card, its id.</param>
    /// <param name="autoRedirectToScreen">Opens the card menu behind the popup.</param>
    public static void GiveUserReward(RewardType rewardType, int rewardValue, bool autoRedirectToScreen)
    {
        var entry = new JSONObject
        {
            ["type"] = (int)rewardType,
            ["value"] = rewardValue,
            ["redirect"] = autoRedirectToScreen,
        };
        SaveController.Commit(() => Queue = [.. Queue, entry]);
        Instance.StartShowingRewards();
    }

    private static ChestItem CreateItem(RewardType type, int value)
    {
        bool isAmount = type is RewardType.Gold or RewardType.Rubies or RewardType.XP or RewardType.Globes;
        return new ChestItem
        {
            ItemType = type,
            Name = type.ToString(),
            ProductID = $"{value}",
            Probability = 100,
            MinValue = isAmount ? value : 1,
            MaxValue = isAmount ? value : 1,
            RndValue = value,
        };
    }

    private static bool CanShowReward() =>
        !TimeController.Instance.IsGameRunning
        && !UIFeedbackController.Instance.IsBusy
        && !NetworkController.Instance.IsEnteringRoom
        && !LeagueDataController.Instance.IsShowingResult
        && !TutorialController.Instance.IsPlayingLateLesson
        && !ZurazUIDialog.IsShown
        && MainUIController.Instance.CurrentGameScreen
            is not (
                GameScreen.Loading
                or GameScreen.Waiting
                or GameScreen.Battle
                or GameScreen.MatchResult
                or GameScreen.MatchResultLiveMission
                or GameScreen.OpenChest
            );

    /// <summary>Grants the item if its popup was closed in a way that starts no flight.</summary>
    private static IEnumerator<Wait> GrantAfterFlight(ChestItem item)
    {
        yield return Wait.Seconds(FlightSeconds);
        item.GiveContentToPlayer();
    }

    private void StartShowingRewards()
    {
        if (IsShowingRewards || Queue.Count == 0)
            return;
        IsShowingRewards = true;
        StartRoutine(ShowRewards());
    }

    private IEnumerator<Wait> ShowRewards()
    {
        try
        {
            // the caller's commit ends first, and may still be undone
            yield return Wait.NextFrame;
            while (Queue is [var entry, ..])
                yield return StartRoutine(ShowFirstReward(entry));
        }
        finally
        {
            IsShowingRewards = false;
        }
    }

    private IEnumerator<Wait> ShowFirstReward(JSONObject entry)
    {
        if (TutorialController.Instance.IsPlayingLateLesson)
        {
            yield return Wait.Until(static () => !TutorialController.Instance.IsPlayingLateLesson, PollSeconds);
            yield return Wait.Seconds(LessonEndSeconds);
        }
        yield return Wait.Until(CanShowReward, PollSeconds);
        if (entry.GetBool("redirect"))
        {
            MainUIController.Instance.OpenScreen(GameScreen.SkillCardMenu);
            // the card menu may ask for a repair first
            yield return Wait.NextFrame;
            yield return Wait.Until(CanShowReward, PollSeconds);
        }
        var item = CreateItem((RewardType)entry.GetInt("type"), entry.GetInt("value"));
        SaveController.Commit(() =>
        {
            Queue = [.. Queue.Skip(1)];
            item.Reserve();
        });
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.RewardResult, item);
        yield return Wait.Until(static () => !UIFeedbackController.Instance.IsBusy);
        StartRoutine(GrantAfterFlight(item));
    }
}
