namespace Marchwyn.UI;

/// <summary>An emoji in a bubble, with its sender's avatar and name. Its background is the emoji's image.</summary>
public sealed class EmojiReactionSwarmIndicator : SwarmIndicator
{
    private const float FadeSeconds = 0.5f;

    private Tween? animation;
    private string? senderName;

    /// <summary>The sprites by emoji id.</summary>
    public List<Sprite> Emojis { get; set; } = [];
    public Text PlayerNameText { get; set; }
    public UIPrestigeLevel Avatar { get; set; }

    // the three parts that are animated
    public SceneObject AvatarGroup { get; set; }
    public SceneObject BubbleGroup { get; set; }
    public CanvasGroup ArrowGroup { get; set; }

    public void SetEmoji(int emojiId, bool isViewportEmoji)
    {
        if (emojiId >= 0 && emojiId < Emojis.Count)
            Background.Sprite = Emojis[emojiId];
        // otherwise the direction of each report decides about the arrow
        if (isViewportEmoji)
            DirectionIndicatorCenter.SetActive(false);
    }

    /// <summary>Shows name and avatar; repeating it is free. A bot's emoji is sent by the master.</summary>
    public void SetSender(RoomPlayer sender, string playerName, bool isPlayerGroup)
    {
        if (playerName == senderName)
            return;
        senderName = playerName;
        SetPlayerName(playerName);
        if (isPlayerGroup)
            SetPrestigeLevel(sender);
        else
            Avatar.InitBot(playerName);
    }

    public void SetPlayerName(string playerName) =>
        PlayerNameText.Value = Helpers.GetPlayerNameWithoutId(playerName) ?? "";

    public void SetPrestigeLevel(RoomPlayer networkPlayer) => Avatar.InitEnemy(networkPlayer);

    [PublicAPI]
    public void SetAvatar(string avatarURL) => Avatar.SetAvatar(avatarURL);

    public override void Hide()
    {
        animation?.Stop();
        animation = Tweens
            .Sequence(this)
            .Insert(0, AvatarGroup.ScaleTo(0, FadeSeconds).Ease(Ease.InOutQuint))
            .Insert(0, BubbleGroup.ScaleTo(0, FadeSeconds).Ease(Ease.InOutQuint))
            .Insert(0, ArrowGroup.FadeTo(0, FadeSeconds));
    }

    protected override void Enabled()
    {
        animation?.Stop();
        AvatarGroup.LocalScale = BubbleGroup.LocalScale = Vector3.Zero;
        ArrowGroup.Alpha = 0;
        animation = Tweens
            .Sequence(this)
            .Insert(0, AvatarGroup.ScaleTo(1, FadeSeconds).Ease(Ease.InOutQuint))
            .Insert(0, ArrowGroup.FadeTo(1, FadeSeconds))
            .Insert(0.5f, BubbleGroup.ScaleTo(1.2f, 0.4f).Ease(Ease.InQuint))
            .Insert(0.9f, BubbleGroup.ScaleTo(1, 0.25f).Ease(Ease.OutQuint));
    }
}
