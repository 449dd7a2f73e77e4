namespace Marchwyn.UI;

/// <summary>A friend who has come into the room: slides in with his name.</summary>
public sealed class UIInGameFriendsItem : Component
{
    private const float Outside = -400;
    private const float SlideSeconds = 0.5f;

    public Rect MovingRectTransform { get; set; }
    public Text PlayerNameText { get; set; }

    public void InitFriendItem(RoomPlayer player)
    {
        PlayerNameText.Value = player.Nickname;
        MovingRectTransform.At = MovingRectTransform.At with { X = Outside };
        MovingRectTransform.MoveAxisTo(0, 0, SlideSeconds).Ease(Ease.OutSine);
    }
}
