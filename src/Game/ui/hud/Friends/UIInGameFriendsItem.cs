/*
 * Shows one player of the room and removes itself when that player leaves. InitFriendItem stores
 * the player, fills the row and puts it at OffScreenX, from where MoveIn slides it to x = 0.
 */
namespace Marchwyn.UI;

/// <summary>A row of the friends list, which slides in with the player's avatar and name.</summary>
public sealed class UIInGameFriendsItem : Component
{
    private const float OffScreenX = -400;
    private const float SlideSeconds = 0.5f;

    private RoomPlayer? currentNetworkPlayer;
    private Tween? moveTweener;

    public Rect MovingRectTransform { get; set; }
    public UIPrestigeLevel PlayerAvatar { get; set; }
    public Text PlayerNameText { get; set; }

    /// <summary>
    /// Gives -1 as long as the row has no player.
    /// </summary>
    public int GetNetworkPlayerID() => currentNetworkPlayer?.Actor ?? -1;

    public void InitFriendItem(RoomPlayer player)
    {
        currentNetworkPlayer = player;
        PlayerAvatar.InitEnemy(player);
        PlayerNameText.Value = player.Nickname;
        SetPosition(OffScreenX);
        MoveIn();
    }

    public void SetPosition(float x) => MovingRectTransform.At = MovingRectTransform.At with { X = x };

    public void MoveIn()
    {
        // An earlier slide would move the same axis, so it has to stop before the new one starts.
        KillTween();
        moveTweener = MovingRectTransform.MoveAxisTo(0, 0, SlideSeconds).Ease(Ease.OutSine);
    }

    public void KillTween() => moveTweener?.Stop();

    public void HandleOnPlayerInRoomRemoved(RoomPlayer player)
    {
        if (player.Actor == GetNetworkPlayerID())
            Object.Destroy();
    }
}
