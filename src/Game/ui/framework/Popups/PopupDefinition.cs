/*
 * Describes how to open a popup: which scene holds it, which tag marks its root and what its first
 * argument must be. Find returns the entry for a FeedbackScreen, or null if the table has none, so
 * callers have to handle null before using Accepts. Accepts lets anything through when
 * ArgumentType is null, and otherwise requires an instance of that type, which rules out null.
 */
namespace Marchwyn.UI;

/// <summary>A popup's scene, the tag of its root, and the type that its first argument must have.</summary>
internal sealed record PopupDefinition(string SceneName, string Tag, Type? ArgumentType = null)
{
    /// <summary>
    /// One entry shared by the eight screens that use the common panel. It has to be declared
    /// before All, since static initializers run from top to bottom and the table would otherwise
    /// copy a null reference.
    /// </summary>
    private static readonly PopupDefinition Standard = Named("StandardFeedback");

    /// <summary>
    /// Compared with the table in Popup, this one also lists EnterCompetition and LeagueCutScene,
    /// and ShopPurchaseSuccess demands an IABItem instead of any object. A screen whose argument
    /// type is given here is refused if opened with null or another type: LeagueCutScene accepts a
    /// string, but not a number.
    /// </summary>
    private static readonly Dictionary<FeedbackScreen, PopupDefinition> All = new()
    {
        [FeedbackScreen.PlayerName] = Named("PlayerName"),
        [FeedbackScreen.EnterCompetition] = Named("EnterCompetition"),
        [FeedbackScreen.SocialLogin] = Named("SocialLogin"),
        [FeedbackScreen.NotFullyEquiped] = Named("NotFullyEquipped", typeof(GameScreen)),
        [FeedbackScreen.MatchResultReward] = Named("MatchResultReward"),
        [FeedbackScreen.SkillOverview] = Named("SkillOverview", typeof(ActiveSkillData)),
        [FeedbackScreen.SkillProgress] = Named("SkillProgress", typeof(ActiveSkillData)),
        [FeedbackScreen.AskForSkillRepair] = Named("AskForSkillRepair", typeof(ActiveSkillData)),
        [FeedbackScreen.ExchangeToMana] = Named("ExchangeToMana"),
        [FeedbackScreen.SpecialOffer] = Named("SpecialOffer"),
        [FeedbackScreen.NotEnoughCurrencyOffer] = Named("NotEnoughCurrencyOffer", typeof(Reward)),
        [FeedbackScreen.ShopPurchaseSuccess] = Named("ShopPurchaseSuccess", typeof(IABItem)),
        [FeedbackScreen.RewardResult] = Named("RewardResult", typeof(object)),
        [FeedbackScreen.LeagueFinished] = Named("LeagueFinished"),
        [FeedbackScreen.LeagueCutScene] = Named("LeagueCutScene", typeof(string)),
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

    /// <summary>Null for a screen that is only a state, without a scene of its own.</summary>
    public static PopupDefinition? Find(FeedbackScreen feedbackScreen) => All.GetValueOrDefault(feedbackScreen);

    /// <summary>A popup does not open without its required argument.</summary>
    public bool Accepts(object? param1) => ArgumentType is null || ArgumentType.IsInstanceOfType(param1);

    /// <summary>
    /// "LevelUpUnlock" becomes the scene "LevelUpUnlock_Scene" and the tag "LevelUpUnlockScreen".
    /// FriendMatch calls the constructor itself, as its tag has another stem than its scene.
    /// </summary>
    private static PopupDefinition Named(string name, Type? argumentType = null) =>
        new($"{name}_Scene", $"{name}Screen", argumentType);
}
