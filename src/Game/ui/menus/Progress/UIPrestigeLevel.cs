namespace Marchwyn.UI;

/// <summary>An avatar: a player's picture in the frame of their prestige level.</summary>
public sealed class UIPrestigeLevel : Component
{
    /// <summary>Higher prestige levels keep this one's frame.</summary>
    private const int LastFrame = 5;
    private const float PhotoScale = 0.8f;

    private string currentAvatarURL = "";
    private Sprite? portrait;
    private Vector2? portraitPosition;
    private int targetPrestigeLevel;
    private int targetPlayerLevel;

    public Image ImagePlayerAvatar { get; set; }
    public Image ImagePrestigeFrame { get; set; }
    public Text? TextPlayerLevel { get; set; }
    public Text? TextPlayerLevelRich { get; set; }
    public Text? TextPlayerPrestige { get; set; }
    public SceneObject? LevelUpFxObject { get; set; }

    /// <summary>Plays the level-up animation, which calls <see cref="UpdatePrestigeLevel"/>.</summary>
    public Animator? AvatarBone { get; set; }

    /// <summary>The avatar follows the local player's level and login by itself.</summary>
    public bool IsOwnPlayer { get; set; } = true;

    /// <summary>While a login is possible, the avatar invites the player to it.</summary>
    public bool IsSocialLogin { get; set; }

    /// <summary>Calls <see cref="ActionSocialLogin"/>; it is enabled only with that invitation.</summary>
    public Button? LoginButton { get; set; }

    /// <summary>Whether the player has a picture of his own.</summary>
    public bool HasPicture => currentAvatarURL.Length > 0;

    private Sprite? Portrait => portrait ?? Helpers.GetSocialDefaultAvatar();

    private static bool IsInBattle =>
        MainUIController.Instance.Exists() && MainUIController.Instance.CurrentGameScreen == GameScreen.Battle;

    /// <summary>The next prestige level brings another frame.</summary>
    public static bool HasNextFrame => Level.PrestigeLevel < LastFrame;

    public void SetPrestigeLevel(int prestigeLevel, int playerLevel, bool doPunsh)
    {
        ImagePrestigeFrame.Sprite = AtlasManager.Instance.GetUIAtlasSprite(
            AtlasType.None,
            $"Prestige_0{Math.Clamp(prestigeLevel, 0, LastFrame)}"
        );
        TextPlayerLevel?.Value = $"LV. {playerLevel}";
        TextPlayerLevelRich?.Value = $"LV. {playerLevel}";
        TextPlayerPrestige?.Value = Helpers
            .GetLocalizedString("Player.Prestige")
            .Replace("[value]", $"{prestigeLevel}");
    }

    public void SetOtherPlayerSocialAvatar(string? socialId) =>
        SetAvatar(SocialLoginController.Instance.OrNull()?.GetPictureUrl(socialId ?? "") ?? "");

    public void SetPlayerAvatar()
    {
        SetPortrait(PlayerPortraits.Own);
        SetAvatar(SocialLoginController.Instance.OrNull()?.OwnPictureUrl ?? "");
    }

    public void InitLeaguePlayer(LeaguePlayer player)
    {
        SetPrestigeLevel(player.PrestigeLevel, player.Level, false);
        SetPortrait(PlayerPortraits.Choose(player));
        SetOtherPlayerSocialAvatar(player.SocialId);
    }

    /// <summary>Shows a player of the room.</summary>
    public void InitEnemy(RoomPlayer player)
    {
        var properties = player.Properties;
        SetPrestigeLevel(
            properties.Get(PlayerPropertyKeys.PrestigeLevel, 0),
            properties.Get(PlayerPropertyKeys.NationLevel, 0),
            false
        );
        SetPortrait(PlayerPortraits.Choose(player));
        SetAvatar(SocialLoginController.GetPictureUrl(player));
    }

    /// <summary>A bot's levels and face follow from its name, so they are the same on all clients.</summary>
    public void InitBot(string botName)
    {
        var random = new RandomNumbers(TextHash.Of(botName));
        SetPrestigeLevel(random.Range(0, 3), random.Range(2, 50), false);
        SetPortrait(PlayerPortraits.Choose(botName));
        SetAvatar("");
    }

    /// <summary>Loads the picture unless it is the current one; an empty address gives the drawn portrait.</summary>
    public void SetAvatar(string avatarURL)
    {
        if (avatarURL == currentAvatarURL)
            return;
        currentAvatarURL = avatarURL;
        if (IsRunning)
            LoadAvatar();
    }

    public void ActionSocialLogin()
    {
        if (IsInBattle)
            return;
        if (SocialLoginController.Instance.HasReceiveLoginReward)
            SocialLoginController.Instance.Login();
        else
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.SocialLogin);
    }

    public void StartLevelUp(int prestigeLevel, int playerLevel)
    {
        (targetPrestigeLevel, targetPlayerLevel) = (prestigeLevel, playerLevel);
        AvatarBone?.SetTrigger("StartLevelUp");
    }

    public void UpdatePrestigeLevel() => SetPrestigeLevel(targetPrestigeLevel, targetPlayerLevel, false);

    [PublicAPI]
    public void ResetLevelUp() => AvatarBone?.SetTrigger("StartIdle");

    protected override void Enabled()
    {
        SocialLoginController.OnFriendsLoaded += HandleOnLoginChanged;
        SocialLoginController.OnLoggedOut += HandleOnLoginChanged;
        Level.OnPrestigeUp += HandleOnPrestigeUp;
        LevelUpFxObject?.SetActive(false);
        if (IsOwnPlayer)
        {
            SetPlayerAvatar();
            HandleOnPrestigeUp();
        }
        LoadAvatar();
    }

    protected override void Disabled()
    {
        SocialLoginController.OnFriendsLoaded -= HandleOnLoginChanged;
        SocialLoginController.OnLoggedOut -= HandleOnLoginChanged;
        Level.OnPrestigeUp -= HandleOnPrestigeUp;
    }

    private void SetPortrait(int number)
    {
        var sprite = PlayerPortraits.Find(number);
        if (sprite == portrait)
            return;
        portrait = sprite;
        if (IsRunning)
            LoadAvatar();
    }

    private void HandleOnPrestigeUp()
    {
        if (IsOwnPlayer)
            SetPrestigeLevel(Level.PrestigeLevel, Level.PlayerLevel, false);
    }

    private void HandleOnLoginChanged()
    {
        if (!IsOwnPlayer)
            return;
        currentAvatarURL = SocialLoginController.Instance.OwnPictureUrl;
        LoadAvatar();
    }

    private void LoadAvatar()
    {
        StopRoutines();
        bool invitesLogin =
            IsSocialLogin && SocialLoginController.Instance.OrNull() is { IsAvailable: true, IsLoggedInSocial: false };
        LoginButton?.IsEnabled = invitesLogin;
        ImagePlayerAvatar.Sprite = invitesLogin ? Helpers.GetSocialLoginAvatar() : Portrait;
        FitPicture(isPhoto: false);
        if (currentAvatarURL.Length > 0)
            StartRoutine(LoadPhoto());
    }

    private IEnumerator<Wait> LoadPhoto()
    {
        var loading = Helpers.LoadImage(ImagePlayerAvatar, currentAvatarURL, Portrait);
        while (loading.MoveNext())
            yield return loading.Current;
        FitPicture(ImagePlayerAvatar.Sprite != Portrait);
    }

    // a drawn portrait overlaps the frame's top, but a photo would hide the frame
    private void FitPicture(bool isPhoto)
    {
        var picture = ImagePlayerAvatar.Object;
        portraitPosition ??= picture.Rect.At;
        picture.Rect.At = isPhoto ? Vector2.Zero : portraitPosition.Value;
        picture.LocalScale = new Vector3(isPhoto ? PhotoScale : 1);
    }
}
