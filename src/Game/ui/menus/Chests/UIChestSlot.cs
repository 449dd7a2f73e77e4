/*
 * Draws the slot of ChestController that SlotIndex names, and passes taps back to it. SetChest
 * draws the whole slot from its state, while HandleOnTickAction refreshes only what changes with
 * time. A tap acts on the slot and leaves the redrawing to the slot's state callback. The slot is
 * looked up anew at each use, so SlotIndex has to be set before activation and stay the same until
 * Disabled has unsubscribed.
 */
namespace Marchwyn.UI;

using ChestSlotState = ChestSlot.ChestSlotState;

/// <summary>Shows a chest slot, and turns a tap into its next step: start the timer, skip it, or open the chest.</summary>
public sealed class UIChestSlot : Component
{
    private const float PunchSeconds = 0.4f;
    private static readonly Vector3 Punch = new(0.1f);
    private static readonly Vector3 Shake = new(0, 0, 3);

    /// <summary>
    /// Static, so that a skip in one slot reaches all enabled ones, and a slot that showed itself
    /// locked asks again whether it may start.
    /// </summary>
    public static event Action? OnChestSkipped;

    // a double click that starts the timer must not also pay for skipping it
    private readonly PressGuard pressGuard = new(0.5f);

    /// <summary>The index into the chest controller's slots.</summary>
    public int SlotIndex { get; set; }
    public List<Image> ChestImages { get; set; } = [];
    public Button Button { get; set; }
    public Text TextSkipPrice { get; set; }
    public Image ImageSkipCurrency { get; set; }
    public Text TextOpenTimer { get; set; }
    public Image ImageOpenProgress { get; set; }
    public SceneObject GoEmpty { get; set; }
    public SceneObject GoReady { get; set; }

    /// <summary>The face of a closed chest while another one is opening.</summary>
    public SceneObject GoLocked { get; set; }
    public SceneObject GoOpening { get; set; }
    public SceneObject GoOpened { get; set; }
    public SetColorOfChestFx ChestFx { get; set; }

    private ChestSlot ChestSlot => ChestController.Instance.Slots[SlotIndex];

    public void SetChest()
    {
        var state = ChestSlot.SlotState;
        GoEmpty.SetActive(state == ChestSlotState.Empty);
        // These three faces start hidden, and HandleOnTickAction below turns on the one that fits,
        // so no face of an earlier state stays behind.
        GoReady.SetActive(false);
        GoLocked.SetActive(false);
        GoOpening.SetActive(false);
        GoOpened.SetActive(state == ChestSlotState.Opened);
        ChestFx.Object.SetActive(state != ChestSlotState.Empty);
        Button.IsInteractable = state != ChestSlotState.Empty;
        if (state == ChestSlotState.Empty || ChestSlot.Chest is not { } chest)
            return;
        HandleOnTickAction();
        SetChestImage(chest.chestType);
        ChestFx.SetFXColor(chest.chestType);
    }

    public void SetReadyToOpen()
    {
        bool isReady = ChestController.Instance.CanStartOpen();
        GoLocked.SetActive(!isReady);
        GoReady.SetActive(isReady);
    }

    public void SetOpeningState()
    {
        // A slot without a chest compares as not gold and falls to rubies.
        bool isGold = ChestSlot.Chest?.SkipCurrency == RewardType.Gold;
        PriceLabel.Show(TextSkipPrice, ChestSlot.CalcSkipPrice(), isGold ? CurrencyGold.Gold : CurrencyRuby.Rubies);
        ImageSkipCurrency.Sprite = PriceLabel.FindIcon(isGold ? RewardType.Gold : RewardType.Rubies);
        SetTimer();
        GoOpening.SetActive(true);
    }

    public void SetTimer()
    {
        // A tick may come after the time has run out: -0.4 seconds becomes 0, which reads as no
        // time left and a full bar.
        double secondsLeft = Math.Max(ChestSlot.GetRemainingTime().TotalSeconds, 0);
        TextOpenTimer.Value = Helpers.GetTimeStringFromTimeSpan(TimeSpan.FromSeconds(secondsLeft));
        // With 900 of 3600 seconds left, the bar stands at 1 - 900 / 3600 = 0.75. More time left
        // than the whole duration would give a negative value, which is held at 0.
        ImageOpenProgress.Fill = (float)Math.Max(1 - secondsLeft / (ChestSlot.Chest?.OpenDurationInSec ?? 1), 0);
    }

    public void SetChestImage(Chest.ChestType chestType) =>
        ChestImages.ForEach(image => image.Sprite = ChestPictures.Find(chestType));

    public void ActionOnClick()
    {
        if (!pressGuard.TryPress())
            return;
        var (chests, slot) = (ChestController.Instance, ChestSlot);
        // In the tutorial a tap on any filled slot skips timer and price: the state becomes Opened
        // first, so the switch below goes straight to collecting.
        if (TutorialController.Instance.IsInTutorial && slot.SlotState != ChestSlotState.Empty)
            slot.SlotState = ChestSlotState.Opened;
        // An empty slot matches no case. A ready chest that may not start yet fails the first
        // case's condition and reaches the second, which points at the chest in the way.
        switch (slot.SlotState)
        {
            case ChestSlotState.ReadyToOpen when chests.CanStartOpen():
                slot.StartOpen();
                break;
            case ChestSlotState.ReadyToOpen:
                PointAtOpeningChest();
                break;
            case ChestSlotState.IsOpening:
                // Only a skip that reports success is announced to the other slots.
                if (chests.SkipOpening(slot))
                    SafeCall.Raise(this, OnChestSkipped);
                break;
            case ChestSlotState.Opened:
                chests.CollectChest(slot);
                break;
        }
    }

    public void HandleOnTickAction()
    {
        // Empty and opened slots show nothing that changes with time, so a tick passes them by.
        if (ChestSlot.SlotState == ChestSlotState.ReadyToOpen)
            SetReadyToOpen();
        else if (ChestSlot.SlotState == ChestSlotState.IsOpening)
            SetOpeningState();
    }

    protected override void Enabled()
    {
        // the player may still be tapping from the chest's screen
        pressGuard.Block();
        Button.Click += ActionOnClick;
        ChestSlot.RegisterOnStateChanged(HandleOnStateChanged);
        ChestSlot.OnChestTimerStarted += HandleOnTickAction;
        OnChestSkipped += HandleOnTickAction;
        TimeController.OnTickAction += HandleOnTickAction;
        SetChest();
    }

    protected override void Disabled()
    {
        // Mirrors Enabled line by line; a handler left on an event would go on redrawing a
        // disabled slot.
        Button.Click -= ActionOnClick;
        ChestSlot.DeRegisterOnStateChanged(HandleOnStateChanged);
        ChestSlot.OnChestTimerStarted -= HandleOnTickAction;
        OnChestSkipped -= HandleOnTickAction;
        TimeController.OnTickAction -= HandleOnTickAction;
    }

    private void HandleOnStateChanged()
    {
        SetChest();
        Nod();
    }

    private void Nod()
    {
        // Finishes a running punch first, so that quick repeats do not start from a half-punched
        // size and add up.
        Tweens.Stop(Object, complete: true);
        Object.PunchScale(Punch, PunchSeconds, vibrato: 5);
    }

    // only one chest opens at a time
    private void PointAtOpeningChest()
    {
        Tweens.Stop(GoLocked, complete: true);
        GoLocked.PunchRotation(Shake, PunchSeconds, vibrato: 8);
        var slots = Object.Parent!; // the slots lie in a row of their own
        // Find gives null when no slot in the row is opening, and then only the lock shakes.
        slots.GetAllInChildren<UIChestSlot>().Find(IsOpening)?.Nod();

        static bool IsOpening(UIChestSlot slot) => slot.ChestSlot.SlotState == ChestSlotState.IsOpening;
    }
}
