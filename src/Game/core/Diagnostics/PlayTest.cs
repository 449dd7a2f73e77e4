/*
 * Handles the buttons of a panel that grants or resets currencies, changes the nation's level and
 * the league, restarts the tutorial and switches two network options. Each handler passes the work
 * to the controller concerned. The options are not stored here: a switch flips the flag in
 * NetworkController, then UpdateToggleLabels writes both labels from the flags.
 */
namespace Marchwyn.Core;

/// <summary>Debug buttons; the panel is shown only on test devices.</summary>
public sealed class PlayTest : Component
{
    public Text MatchMakingEnabledText { get; set; }
    public Text AutoLeaveJoinText { get; set; }

    public void ActionAddGold() => Player.Instance.AddReward(new Reward(RewardType.Gold, 5000, ""));

    public void ActionResetGold() => CurrencyGold.ResetGold();

    public void ActionAddRubies() => Player.Instance.AddReward(new Reward(RewardType.Rubies, 500, ""));

    public void ActionResetRubies() => CurrencyRuby.ResetRubies();

    public void ActionAddMana() => Player.Instance.AddReward(new Reward(RewardType.Globes, 50, ""));

    public void ActionResetMana() => CurrencyGlobe.ResetGlobes();

    public void ActionLevelUpNation() => Player.Instance.TestLevelUpNation();

    public void ActionLevelDownNation() => Level.ResetLevel();

    public void ActionResetTutorial()
    {
        // The step is set before the start, so that StartTutorial finds IntroMatch as the current
        // step.
        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.IntroMatch;
        TutorialController.Instance.StartTutorial();
    }

    public void ActionHidePlayTest() => Object.SetActive(false);

    public void ActionTestCloudSave() => SaveController.Instance.TestSave();

    public void ActionSwitchMatchMaking()
    {
        NetworkController.Instance.IsMatchMakingEnabled = !NetworkController.Instance.IsMatchMakingEnabled;
        UpdateToggleLabels();
    }

    public void ActionSwitchAutoLeaveJoin()
    {
        NetworkController.Instance.IsAutoLeaveJoinEnabled = !NetworkController.Instance.IsAutoLeaveJoinEnabled;
        UpdateToggleLabels();
    }

    public void ActionIncreaseLeague() => LeagueDataController.Instance.IncreaseLeague();

    public void ActionDecreaseLeague() => LeagueDataController.Instance.DecreaseLeague();

    protected override void Enabled()
    {
        // Tested at each enabling, so activating the object again on any other device hides it
        // again.
        if (!AnalyticsController.Instance.IsTestDevice())
            ActionHidePlayTest();
        // The flags may have changed while the panel was inactive, so the labels are read afresh.
        UpdateToggleLabels();
    }

    /// <summary>
    /// Call this after each change of a flag, as the labels do not follow by themselves.
    /// </summary>
    private void UpdateToggleLabels()
    {
        MatchMakingEnabledText.Value = "MatchMaking " + Name(NetworkController.Instance.IsMatchMakingEnabled);
        AutoLeaveJoinText.Value = "AutoJoinLeave " + Name(NetworkController.Instance.IsAutoLeaveJoinEnabled);

        static string Name(bool isOn) => isOn ? "Enabled" : "Disabled";
    }
}
