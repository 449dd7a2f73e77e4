namespace Marchwyn.UI;

/// <summary>An avatar: a player's picture in the frame of their prestige level.</summary>
public sealed class UIPrestigeLevel : Component
{
    private string currentAvatarURL = "";

    public Image ImagePlayerAvatar { get; set; }
    public Image ImagePrestigeFrame { get; set; }
    public Text? TextPlayerLevel { get; set; }

    public void SetPrestigeLevel(int prestigeLevel, int playerLevel, bool doPunsh)
    {
        // the level may come from another player, and need not have a frame
        ImagePrestigeFrame.Sprite = FindFrame(prestigeLevel) ?? FindFrame(0);
        TextPlayerLevel?.Value = $"LV. {playerLevel}";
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
        SetAvatar(properties.Get<string>(PlayerPropertyKeys.AvatarUrl) ?? "");
    }

    /// <summary>A bot's levels follow from its name, so they are the same on all clients.</summary>
    public void InitBot(string botName)
    {
        var random = new RandomNumbers(TextHash.Of(botName));
        SetPrestigeLevel(random.Range(0, 3), random.Range(2, 50), false);
        SetAvatar("");
    }

    /// <summary>Loads the picture unless it is the current one; an empty address gives the default avatar.</summary>
    public void SetAvatar(string avatarURL)
    {
        if (avatarURL == currentAvatarURL)
            return;
        currentAvatarURL = avatarURL;
        if (IsRunning)
            LoadAvatar();
    }

    protected override void Enabled() => LoadAvatar();

    private static Sprite? FindFrame(int prestigeLevel) =>
        AtlasManager.Instance.GetUIAtlasSprite(AtlasType.None, $"Prestige_0{prestigeLevel}");

    private void LoadAvatar()
    {
        StopRoutines();
        ImagePlayerAvatar.Sprite = Helpers.GetSocialDefaultAvatar();
        if (currentAvatarURL.Length > 0)
            StartRoutine(Helpers.LoadImage(ImagePlayerAvatar, currentAvatarURL));
    }
}
