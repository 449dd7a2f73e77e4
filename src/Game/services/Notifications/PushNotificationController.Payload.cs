/*
 * Stores the data of an opened push message and acts on it later. HandleNotificationOpened only
 * writes the data to the preferences, and IsStartedOverNotification tells whether such a record is
 * waiting. HandleStartViaNotification runs as a routine: it reads the record, gives the gifts it
 * names, deletes it and then opens the requested screen. The field doOpen must be set before the
 * gifts are given, because Give reads it.
 */
namespace Marchwyn.Services;

using System.Globalization;

/// <summary>The payload of an opened message is stored, and brings its screen and gifts at the next start.</summary>
public sealed partial class PushNotificationController
{
    private const string PayloadKey = "Notification";

    /// <summary>
    /// Keeps the screen name of the last payload handled, so later calls of the public gift methods
    /// see it too.
    /// </summary>
    private string doOpen = "";

    public bool IsStartedOverNotification() => Preferences.Has(PayloadKey);

    public void HandleNotificationOpened(JSONObject? additionalData)
    {
        DebugController.Log($"Notification opened: {additionalData}");
        if (additionalData is not null)
            SaveController.Commit(() => Preferences.Set(PayloadKey, additionalData.ToText()));
    }

    public IEnumerator<Wait> HandleStartViaNotification()
    {
        if (JSONObject.Parse(Preferences.GetText(PayloadKey)) is not { IsObject: true } payload)
        {
            // A text that holds no JSON object is deleted, or IsStartedOverNotification would go
            // on answering true.
            SaveController.Commit(static () => Preferences.Delete(PayloadKey));
            yield break;
        }
        // The record stays stored during the tutorial, so a later call can still give the gifts.
        if (TutorialController.Instance.IsInTutorial)
            yield break;
        doOpen = payload.GetText("OpenGameScreen");
        // The gifts and the deletion share one commit: a record left behind would give the same
        // gifts again at the next call.
        SaveController.Commit(() =>
        {
            GiveIfPresent(payload, "GiftSkill", GiveSkillCard);
            GiveIfPresent(payload, "GiftGlobes", GiveGlobes);
            GiveIfPresent(payload, "GiftGold", GiveGold);
            GiveIfPresent(payload, "GiftRubies", GiveRubies);
            Preferences.Delete(PayloadKey);
        });
        // a match would begin behind the gifts' popups
        if (doOpen == nameof(GameScreen.Battle))
            yield return Wait.Until(static () => !DailyRewardController.Instance.IsShowingRewards);
        OpenScreen(doOpen);
        yield return Wait.NextFrame;
    }

    /// <summary>Ignores any text but the name of a menu or "Battle": no other screen makes sense on its own.</summary>
    public void OpenScreen(string doOpenScreen)
    {
        // Parse would also take a number
        if (!Enum.GetNames<GameScreen>().Contains(doOpenScreen))
            return;
        var screen = Enum.Parse<GameScreen>(doOpenScreen);
        if (screen == GameScreen.Battle)
            MainUIController.Instance.CheckAndStartBattle("", doNotAskForEquipAgain: false);
        else if (screen == GameScreen.League)
            MainUIController.Instance.OpenLeague();
        else if (MainUIController.Instance.IsMenu(screen))
            MainUIController.Instance.OpenScreen(screen);
    }

    public void GiveSkillCard(int rewardValue)
    {
        // An id for which the lookup returns data with a different ID gives nothing.
        if (SkillCardController.Instance.GetSkillDataById(rewardValue).ID == rewardValue)
            Give(RewardType.Skill, rewardValue);
    }

    public void GiveGlobes(int rewardValue) => Give(RewardType.Globes, rewardValue);

    public void GiveGold(int rewardValue) => Give(RewardType.Gold, rewardValue);

    public void GiveRubies(int rewardValue) => Give(RewardType.Rubies, rewardValue);

    public void PushRewardTransactionTracking(RewardType rewardType, int rewardValue)
    {
        var transaction = new TransactionEvent("push:rewarded", "rewardedPush", "RewardedPush");
        if (rewardType == RewardType.Skill)
            transaction.ReceivedItem(
                $"{SkillCardController.Instance.GetSkillDataById(rewardValue).SkillType}",
                "Skill",
                1
            );
        else
            transaction.Received(new Reward(rewardType, rewardValue, ""));
        AnalyticsController.Instance.LogAnalyticsTransaction(transaction);
    }

    private static void GiveIfPresent(JSONObject payload, string key, Action<int> give)
    {
        // Only a whole number counts: "250" gives 250, while "2.5" or an empty text gives nothing.
        if (int.TryParse(payload.GetText(key), CultureInfo.InvariantCulture, out int value))
            give(value);
    }

    private void Give(RewardType type, int value)
    {
        if (value <= 0)
            return;
        // If the payload names a screen, the reward must not redirect, because
        // HandleStartViaNotification opens that screen itself afterwards.
        DailyRewardController.GiveUserReward(type, value, autoRedirectToScreen: doOpen.Length == 0);
        PushRewardTransactionTracking(type, value);
    }
}
