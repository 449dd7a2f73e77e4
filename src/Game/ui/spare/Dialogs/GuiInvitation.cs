/*
 * Fills itself from the pending invitation when enabled, and passes the player's answer to
 * NetworkController before hiding.
 */
namespace Marchwyn.UI;

/// <summary>The banner of an invitation into another player's room.</summary>
public sealed class GuiInvitation : Component
{
    public Text TextRoom { get; set; }

    public void InitInvitation(RoomListing roomInvite) =>
        TextRoom.Value = $"{roomInvite.Name} {roomInvite.PlayerCount}/{roomInvite.MaxPlayers}";

    public void ActionAccept()
    {
        NetworkController.Instance.AcceptInvitation();
        Object.SetActive(false);
    }

    public void ActionClose()
    {
        NetworkController.Instance.DeclineInvitation();
        Object.SetActive(false);
    }

    protected override void Enabled()
    {
        // With no pending invitation there is nothing to show, so the banner takes the closing
        // path, which also calls DeclineInvitation.
        if (NetworkController.Instance.GetCurrentRoomInvitation() is { } room)
            InitInvitation(room);
        else
            ActionClose();
    }
}
