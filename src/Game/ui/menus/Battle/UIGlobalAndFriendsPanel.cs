/*
 * Starts each kind of match through MainUIController and shows the island and league timer for the
 * player's stage. The join action opens the code box with a suggestion, closing the box joins if
 * it holds a code, and cancelling forgets the typed code. Reset restores the starting look on
 * activation and whenever a menu change leaves the main view; only the latter also plays the slide
 * and the delayed impact. A league update redraws just the arena.
 */
namespace Marchwyn.UI;

/// <summary>The play panel: a public match, a room for friends, or a friend's room by its code.</summary>
public sealed class UIGlobalAndFriendsPanel : Component
{
    private const float ImpactAfterSeconds = 0.5f;

    public InputField JoinRoomCode { get; set; }
    public Button CreateGameButton { get; set; }
    public Button JoinGameButton { get; set; }
    public SceneObject EnterRoomCode { get; set; }
    public Text GlobalTitleText { get; set; }
    public Image IslandImage { get; set; }
    public SceneObject ImpactParticleEffectObject { get; set; }

    /// <summary>The league's countdown, for a league that runs.</summary>
    public SceneObject LeagueTimer { get; set; }

    private static MainUIController Menus => MainUIController.Instance;

    private UIRoomCode RoomCode => JoinRoomCode.Object.GetRequired<UIRoomCode>();

    public void ActionOnPlayOnlineMatch() => Menus.CheckAndStartBattle("", false);

    public void ActionOnCreateFriendsMatch() => Menus.OpenFriendsRoom();

    public void ActionOnJoinFriendsMatch()
    {
        // Called while the box is open, this confirms the code instead of opening the box again.
        if (EnterRoomCode.IsSelfActive)
            ActionCloseEnterRoomCode();
        else
        {
            ShowCodeBox(true);
            RoomCode.Suggest(NetworkController.LastFriendsCode);
            JoinRoomCode.Select();
        }
    }

    public void ActionCloseEnterRoomCode()
    {
        ShowCodeBox(false);
        // A null or empty code only closes the box.
        if (RoomCode.Code is { Length: > 0 } code)
            Menus.JoinFriendsRoom(code);
    }

    public void ActionCancelEnterRoomCode()
    {
        // Reset reopens the box whenever TypedCode has text, so a cancelled code has to go.
        NetworkController.Instance.TypedCode = "";
        ShowCodeBox(false);
    }

    public void ActionOnClose() => Menus.SetMainMenuPanel(isMainViewActive: true, isScreenExchange: false);

    public void SetCurrentArena()
    {
        int stage = LeagueDataController.Instance.GetClampedPlayerStage();
        GlobalTitleText.Value = LeagueDisplay.GetIslandName(stage);
        IslandImage.Sprite = LeagueDisplay.FindIsland(stage);
        // it reads the league's end when it is shown
        LeagueTimer.SetActive(false);
        LeagueTimer.SetActive(LeagueDataController.Instance.CurrentLeagueData.IsRunning);
    }

    public void TriggerImpactFX() => ImpactParticleEffectObject.SetActive(true);

    [PublicAPI]
    public void HandleOnMoveInGlobalAndFriendsCompleted() => TriggerImpactFX();

    protected override void Enabled()
    {
        LeagueDataController.OnLeagueDataUpdated += HandleOnLeagueDataUpdated;
        MainUIController.OnMainMenuChanged += HandleOnMainMenuChanged;
        Reset();
    }

    protected override void Disabled()
    {
        LeagueDataController.OnLeagueDataUpdated -= HandleOnLeagueDataUpdated;
        MainUIController.OnMainMenuChanged -= HandleOnMainMenuChanged;
        CancelCalls(nameof(TriggerImpactFX));
    }

    private void Reset()
    {
        // Two changes away from the main view within half a second thus give one impact, timed
        // from the second.
        CancelCalls(nameof(TriggerImpactFX));
        ImpactParticleEffectObject.SetActive(false);
        SetCurrentArena();
        JoinRoomCode.Value = NetworkController.Instance.TypedCode;
        // A code typed earlier brings the box back open, with the create and join buttons locked.
        ShowCodeBox(JoinRoomCode.Value.Length > 0);
    }

    private void ShowCodeBox(bool isShown)
    {
        EnterRoomCode.SetActive(isShown);
        CreateGameButton.IsInteractable = JoinGameButton.IsInteractable = !isShown;
    }

    private void HandleOnLeagueDataUpdated(LeagueDataEntry entry) => SetCurrentArena();

    private void HandleOnMainMenuChanged(bool isMainViewActive, bool isScreenExchange)
    {
        // The event also reports a return to the main view, which needs nothing from this panel.
        if (isMainViewActive)
            return;
        Reset();
        CallLater(nameof(TriggerImpactFX), ImpactAfterSeconds);
        // by itself the slide would jump on the first swap
        if (Get<UIObjectMoveInOutTween>() is { } slide)
        {
            slide.SetInitAnchorPosition();
            slide.MoveIn(false);
        }
    }
}
