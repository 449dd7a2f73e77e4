namespace Marchwyn.UI;

/// <summary>A row of the friends list, which slides in with the player's name.</summary>
public sealed class UIInGameFriendsItem : Component
{
    private const float OffScreenX = -400;
    private const float SlideSeconds = 0.5f;

    public Rect MovingRectTransform { get; set; }
    public UIPrestigeLevel PlayerAvatar { get; set; }
    public Text PlayerNameText { get; set; }

    public void InitFriendItem(RoomPlayer player)
    {
        PlayerAvatar.InitEnemy(player);
        PlayerNameText.Value = player.Nickname;
        MovingRectTransform.At = MovingRectTransform.At with { X = OffScreenX };
        MovingRectTransform.MoveAxisTo(0, 0, SlideSeconds).Ease(Ease.OutSine);
    }
}
