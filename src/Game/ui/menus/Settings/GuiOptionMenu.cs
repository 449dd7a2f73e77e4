/*
 * Connects the controls of the settings screen with the controllers that own the values. Enabled
 * subscribes to their events and fills the controls through ShowValues; the Action methods pass a
 * player's change on, for stored settings inside SaveController.Commit. Changes that come from
 * elsewhere, such as a login or a new name, return through the HandleOn methods. The dropdowns
 * work by index, so the order of their entries must match the numbers the owners use.
 */
namespace Marchwyn.UI;

/// <summary>The game settings. It shows the values of their owners, and saves every change.</summary>
public sealed class GuiOptionMenu : Component, IBackHandler
{
    /// <summary>In the order of the region codes.</summary>
    private static readonly string[] RegionNames =
    [
        "eu",
        "us",
        "asia",
        "jp",
        "none",
        "au",
        "usw",
        "sa",
        "cae",
        "kr",
        "in",
        "ru",
        "rue",
    ];

    public Toggle MusicToggle { get; set; }
    public Toggle EffectsToggle { get; set; }
    public Toggle NotificationToggle { get; set; }

    /// <summary>Hidden where the desktop shows no notifications.</summary>
    public SceneObject GoNotificationEntry { get; set; }
    public DropDown LanguageDropdown { get; set; }
    public DropDown VideoSettingsQualityDropdown { get; set; }
    public DropDown RegionDropdown { get; set; }
    public Text BundleVersionCodeText { get; set; }
    public Text UserIdText { get; set; }
    public Toggle? ToggleEnableCloudSave { get; set; }
    public SceneObject? GoCloudSaveEntry { get; set; }
    public Text TextBtnSocial { get; set; }
    public Text TextSocialHint { get; set; }
    public Text TextPlayerName { get; set; }

    private static OptionController Options => OptionController.Instance;
    private static Audio AudioSystem => AudioLocator.GetAudio();

    public void ActionToggleMusic(bool isOn) => SaveController.Commit(() => AudioSystem.MusicEnabled = isOn);

    /// <summary>
    /// One toggle sets both kinds of effects; ShowValues reads back just EffectsEnabled, so the two
    /// should change together.
    /// </summary>
    public void ActionToggleEffects(bool isOn) =>
        SaveController.Commit(() => AudioSystem.EffectsEnabled = AudioSystem.UiEffectsEnabled = isOn);

    /// <summary>
    /// Flips the stored state rather than reading the toggle, which follows through
    /// OnNotificationStateChanged.
    /// </summary>
    public void ActionToggleNotifications() =>
        SaveController.Commit(static () =>
            RemoteNotificationController.Instance.ChangedNotificationSettings(!Options.IsNotificationActivate)
        );

    public void ActionLanguageDropdownUsed(int index)
    {
        SaveController.Commit(() => Options.ChangeLanguage(index));
        // The entries of the dropdowns are finished translations, so they have to be built again
        // in the new language.
        RefreshDropdowns();
    }

    /// <summary>
    /// The cast fits the list in RefreshDropdowns as long as the enum's values run 0, 1, 2 and so
    /// on: Enum.GetNames sorts by value, and a gap would shift the index.
    /// </summary>
    public void ActionVideoQualitySettingsDropdownUsed(int index) =>
        SaveController.Commit(() => Options.CurrentQuality = (Enums.Quality)index);

    /// <summary>
    /// The index is the region code itself, so "jp" is 3. "none" has to keep its place at 4, or the
    /// regions after it would move up.
    /// </summary>
    public void ActionChangeRegion(int index) => SaveController.Commit(() => Options.ChangePreferedRegion(index));

    public void ActionChangePlayerName() => UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.PlayerName);

    public void ActionSocialConnect()
    {
        var login = SocialLoginController.Instance;
        // Three cases: logged in means log out; a player who already had the login reward logs in
        // directly; others see the login screen first.
        if (login.IsLoggedInSocial)
            login.Logout();
        else if (login.HasReceiveLoginReward)
            login.Login();
        else
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.SocialLogin);
    }

    /// <summary>
    /// A missing toggle counts as off.
    /// </summary>
    [PublicAPI]
    public void ActionToggleCloudSave() => SaveController.Instance.EnableCloudSave(ToggleEnableCloudSave?.IsOn == true);

    [PublicAPI]
    public void ActionCloudSync() => SaveController.Instance.SyncCloudSave();

    public void ActionExitGame() => UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ExitGame);

    void IBackHandler.GoBack()
    {
        DropDown[] lists = [LanguageDropdown, VideoSettingsQualityDropdown, RegionDropdown];
        // Going back closes an open list first; the next time, with none open, it leads to the
        // main screen.
        if (Array.Find(lists, static list => list.IsOpen) is { } open)
            open.Close();
        else
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
    }

    protected override void Enabled()
    {
        SocialLoginController.OnLoggedOut += HandleOnLogOut;
        SocialLoginController.OnLoginStarted += HandleOnLogin;
        SocialLoginController.OnLoginFailed += HandleOnLoginFailed;
        SocialLoginController.OnFriendsLoaded += SetSocialOptions;
        Player.OnPlayerNameChanged += HandleOnPlayerNameChanged;
        OptionController.OnNotificationStateChanged += HandleOnNotificationStateChanged;
        ShowValues();
    }

    protected override void Disabled()
    {
        SocialLoginController.OnLoggedOut -= HandleOnLogOut;
        SocialLoginController.OnLoginStarted -= HandleOnLogin;
        SocialLoginController.OnLoginFailed -= HandleOnLoginFailed;
        SocialLoginController.OnFriendsLoaded -= SetSocialOptions;
        Player.OnPlayerNameChanged -= HandleOnPlayerNameChanged;
        OptionController.OnNotificationStateChanged -= HandleOnNotificationStateChanged;
    }

    /// <summary>
    /// Keeps the order of the names, so an index means the same before and after; "Region." and
    /// "eu" look up Region.eu.
    /// </summary>
    private static List<string> Translate(string prefix, IEnumerable<string> names) =>
        [.. names.Select(name => Helpers.GetLocalizedString(prefix + name))];

    private void ShowValues()
    {
        HandleOnPlayerNameChanged(Player.Instance.PlayerName);
        MusicToggle.IsOn = AudioSystem.MusicEnabled;
        EffectsToggle.IsOn = AudioSystem.EffectsEnabled;
        NotificationToggle.IsOn = Options.IsNotificationActivate;
        // A missing controller counts as not available, and the entry is hidden.
        GoNotificationEntry.SetActive(LocalNotificationController.Instance?.IsAvailable == true);
        GoCloudSaveEntry?.SetActive(false);
        BundleVersionCodeText.Value = Helpers.GetBundleVersionCode();
        UserIdText.Value = GameState.Instance.UserIdFromServer;
        // The id is shown only to players registered on the server.
        UserIdText.Object.SetActive(ServerCommunicationController.Instance.IsRegisteredOnServer);
        RefreshDropdowns();
        SetSocialOptions();
    }

    private void RefreshDropdowns()
    {
        // Cuts a language's name at " (", so X (Y) uses the key Language.X; a name without a
        // bracket stays whole.
        LanguageDropdown.Options = Translate(
            "Language.",
            Texts.Languages.Select(static language => language.Name.Split(" (")[0])
        );
        // Set after the options, since it is an index into them.
        LanguageDropdown.Value = Options.LanguageId;
        VideoSettingsQualityDropdown.Options = Translate("Settings.Quality.", Enum.GetNames<Enums.Quality>());
        VideoSettingsQualityDropdown.Value = (int)Options.CurrentQuality;
        RegionDropdown.Options = Translate("Region.", RegionNames);
        RegionDropdown.Value = Options.PreferedRegion;
    }

    private void SetSocialOptions() => ShowSocialLabel(SocialLoginController.Instance.IsLoggedInSocial);

    /// <summary>
    /// The button follows the argument, but the hint follows the real login state. While a login is
    /// under way the button thus already offers the logout, and the hint still describes the login.
    /// </summary>
    private void ShowSocialLabel(bool isLoggedIn)
    {
        TextBtnSocial.Term = isLoggedIn ? "Settings.Social.Logout" : "Settings.Social.Login";
        TextSocialHint.Term = SocialLoginController.Instance.IsLoggedInSocial
            ? "SocialLogin.Done"
            : "SocialLogin.Description";
    }

    private void HandleOnLogin() => ShowSocialLabel(true);

    /// <summary>
    /// Cancelled or failed, the button goes back to the real state, because HandleOnLogin had
    /// changed it early.
    /// </summary>
    private void HandleOnLoginFailed(bool isCancelled) => SetSocialOptions();

    private void HandleOnLogOut() => ShowSocialLabel(false);

    /// <summary>
    /// A name that comes back as null is shown as empty text.
    /// </summary>
    private void HandleOnPlayerNameChanged(string name) =>
        TextPlayerName.Value = Helpers.GetPlayerNameWithoutId(name) ?? "";

    private void HandleOnNotificationStateChanged(bool isEnabled) => NotificationToggle.IsOn = isEnabled;
}
