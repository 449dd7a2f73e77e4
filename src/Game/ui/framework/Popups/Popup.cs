/*
 * Maps a FeedbackScreen to the scene of its panel, the tag to find it by and the type its first
 * argument must have. Of looks up the entry, giving null for an unlisted screen, and Accepts then
 * tests the argument against Needs. Where Needs is null, any argument passes, even null; otherwise
 * null fails, because IsInstanceOfType returns false for it.
 */
namespace Marchwyn.UI;

/// <summary>Where the panel of a popup comes from, and what it can't do without.</summary>
internal sealed record Popup(string SceneName, string Tag, Type? Needs = null)
{
    /// <summary>
    /// Must stay above All: static fields are initialized in textual order, so below it the table
    /// would store null for the screens that share this entry.
    /// </summary>
    private static readonly Popup Standard = Named("StandardFeedback");

    /// <summary>
    /// Needs of typeof(object) accepts any argument but null. FriendMatch is built without Named
    /// because its tag, RewardResultScreen, does not follow from its scene name. The key
    /// NotFullyEquiped and the scene name NotFullyEquipped differ in spelling, so neither can be
    /// derived from the other.
    /// </summary>
    private static readonly Dictionary<FeedbackScreen, Popup> All = new()
    {
        [FeedbackScreen.PlayerName] = Named("PlayerName"),
        [FeedbackScreen.SocialLogin] = Named("SocialLogin"),
        [FeedbackScreen.NotFullyEquiped] = Named("NotFullyEquipped", typeof(GameScreen)),
        [FeedbackScreen.MatchResultReward] = Named("MatchResultReward"),
        [FeedbackScreen.SkillOverview] = Named("SkillOverview", typeof(ActiveSkillData)),
        [FeedbackScreen.SkillProgress] = Named("SkillProgress", typeof(ActiveSkillData)),
        [FeedbackScreen.AskForSkillRepair] = Named("AskForSkillRepair", typeof(ActiveSkillData)),
        [FeedbackScreen.ExchangeToMana] = Named("ExchangeToMana"),
        [FeedbackScreen.SpecialOffer] = Named("SpecialOffer"),
        [FeedbackScreen.NotEnoughCurrencyOffer] = Named("NotEnoughCurrencyOffer", typeof(Reward)),
        [FeedbackScreen.ShopPurchaseSuccess] = Named("ShopPurchaseSuccess", typeof(object)),
        [FeedbackScreen.RewardResult] = Named("RewardResult", typeof(object)),
        [FeedbackScreen.LeagueFinished] = Named("LeagueFinished"),
        [FeedbackScreen.PrestigeLevelUp] = Named("PrestigeLevelUp"),
        [FeedbackScreen.FriendInviteProcessing] = Named("FriendInviteProcessing"),
        [FeedbackScreen.ShopPurchaseError] = Standard,
        [FeedbackScreen.ShopPurchaseRestore] = Standard,
        [FeedbackScreen.OverrideWithCloudSave] = Standard,
        [FeedbackScreen.ForceUpdate] = Standard,
        [FeedbackScreen.ExitGame] = Standard,
        [FeedbackScreen.ConnectionLost] = Standard,
        [FeedbackScreen.AllowNotifications] = Standard,
        [FeedbackScreen.ServerProblem] = Standard,
        [FeedbackScreen.FriendMatch] = new("FriendMatch_Scene", "RewardResultScreen"),
        [FeedbackScreen.LeagueDivision] = Named("LeagueDivision"),
        [FeedbackScreen.LevelUpUnlock] = Named("LevelUpUnlock"),
    };

    /// <summary>Null for those that are a mere state: others show something while it lasts.</summary>
    public static Popup? Of(FeedbackScreen feedbackScreen) => All.GetValueOrDefault(feedbackScreen);

    /// <summary>Without the thing that it is about, a popup does not open.</summary>
    public bool Accepts(object? param1) => Needs is null || Needs.IsInstanceOfType(param1);

    /// <summary>
    /// Derives both names from one stem: "PlayerName" gives the scene "PlayerName_Scene" and the
    /// tag "PlayerNameScreen". Renaming a scene or tag therefore means changing the stem here, or
    /// writing the entry out in full.
    /// </summary>
    private static Popup Named(string name, Type? needs = null) => new($"{name}_Scene", $"{name}Screen", needs);
}
