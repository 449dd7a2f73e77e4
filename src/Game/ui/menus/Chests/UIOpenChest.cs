/*
 * Steers the opening by counting taps. Init loads the items and resets the screen, so it has to
 * run before the first tap; with no items, that tap closes the screen. ActionOnTap then opens the
 * chest, starts a reveal or leaves, depending on tapCounter. While isAnimationActive is set, taps
 * only raise the time scale, and EndReveal undoes both, at the end of a reveal or when the screen
 * is disabled.
 */
namespace Marchwyn.UI;

/// <summary>
/// The chest-opening screen: each tap reveals one item of <see cref="ChestController.OpeningContent"/>. After the last
/// one they lie side by side, and a further tap leaves.
/// </summary>
public sealed partial class UIOpenChest : Component, IBackHandler
{
    private const float HurryTimeScale = 10;
    private const float ChestSeconds = 0.5f;
    private static readonly Vector3 ClosedPunch = new(-0.1f, -0.2f, -0.25f);

    /// <summary>Raised by every tap that reveals an item.</summary>
    public static event Action? OnChestTap;

    private IReadOnlyList<ChestItem> items = [];
    private int tapCounter;
    private bool isAnimationActive;

    public ChestStage Stage { get; set; }
    public CanvasGroup CanvasGroupGoldChestOpen { get; set; }
    public CanvasGroup CanvasGroupGoldChestClosed { get; set; }
    public Text TextChestName { get; set; }

    /// <summary>Its parent is the badge around it.</summary>
    public Text TextChestItemCount { get; set; }
    public SceneObject GoTapToOpen { get; set; }
    public SceneObject GoTapToContinue { get; set; }
    public SceneObject GoChestOpenFxObject { get; set; }

    private int TapToClose => items.Count;

    public void Init(Chest? chest)
    {
        // a chest that follows another ends its reveal
        Object.SetActive(false);
        tapCounter = 0;
        items = ChestController.Instance.OpeningContent;
        // Without a chest, the name and the stage fall back to wood, while the items still come
        // from the controller.
        var chestType = chest?.chestType ?? Chest.ChestType.Wood;
        TextChestName.Term = $"Chest.Name.{chestType}";
        GoTapToOpen.SetActive(true);
        GoTapToContinue.SetActive(false);
        GoChestOpenFxObject.SetActive(false);
        GoRewardObject.SetActive(false);
        ItemRow.Object.SetActive(false);
        SetChestContentCount(TapToClose);
        ShowChestState(open: false, instant: true);
        Object.SetActive(true);
        Stage.Enter(chestType);
    }

    public void ActionOnTap()
    {
        if (isAnimationActive)
        {
            // The scale reaches beyond this screen, so each way out of a reveal has to pass
            // through EndReveal.
            Time.Scale = HurryTimeScale;
            return;
        }
        tapCounter++;
        // With three items, taps 1 to 3 reveal and tap 4 leaves.
        if (tapCounter > TapToClose)
        {
            Close();
            return;
        }
        if (tapCounter == 1)
        {
            ShowChestState(open: true, instant: false);
            Stage.BurstOpen();
        }
        SetRandomChestItem();
        // The badge counts what is still inside: 2 after the first tap of three, and hidden after
        // the last.
        SetChestContentCount(TapToClose - tapCounter);
        Replay(GoChestOpenFxObject);
        SafeCall.Raise(this, OnChestTap);
    }

    public void ShowChestState(bool open, bool instant)
    {
        Show(CanvasGroupGoldChestOpen, open ? 1 : 0);
        Show(CanvasGroupGoldChestClosed, open ? 0 : 1);

        void Show(CanvasGroup picture, float alpha)
        {
            // The fade runs on the picture and the punch on its object, so both are stopped; the
            // scale is reset because a punch cut short may leave it distorted.
            Tweens.Stop(picture);
            Tweens.Stop(picture.Object);
            picture.Object.LocalScale = Vector3.One;
            if (instant)
                picture.Alpha = alpha;
            else
                picture.FadeTo(alpha, ChestSeconds).Ease(Ease.OutExpo);
            // This asks about the chest, not the picture, so a closed chest punches both pictures.
            if (!open)
                picture.Object.PunchScale(ClosedPunch, ChestSeconds, vibrato: 1);
        }
    }

    public void SetRandomChestItem()
    {
        // Set before the routine starts, so that a tap from now on hurries this reveal instead of
        // starting another.
        isAnimationActive = true;
        // Items come in list order: tap 2 shows items[1]. The caller has to have raised tapCounter
        // to between 1 and the item count, or the index falls outside the list.
        StartRoutine(AnimateItem(items[tapCounter - 1]));
    }

    public void SetChestContentCount(int itemsLeft)
    {
        TextChestItemCount.Value = itemsLeft > 0 ? $"{itemsLeft}" : "";
        TextChestItemCount.Object.Parent?.SetActive(itemsLeft > 0);
    }

    /// <summary>Leaves the screen; the chest controller grants what was not revealed.</summary>
    public void Close()
    {
        var (tutorial, menus) = (TutorialController.Instance, MainUIController.Instance);
        // Only a player at or before this step is moved on; one who is further keeps his place.
        if (tutorial.CurrentTutorialStep <= TutorialSteps.QuestTutorial)
            SaveController.Commit(() => tutorial.CurrentTutorialStep = TutorialSteps.SkillCardTutorial);
        menus.OpenScreen(menus.PreviousGameScreen == GameScreen.Shop ? GameScreen.Shop : GameScreen.MainScreen);
    }

    void IBackHandler.GoBack() => Close();

    /// <summary>
    /// Leaving in the middle of a reveal may cut off its routine before its own EndReveal, and the
    /// game would keep running at ten times its speed.
    /// </summary>
    protected override void Disabled() => EndReveal();

    private static void Replay(SceneObject effect)
    {
        // Switched off first, so that an effect still on from the last tap starts again.
        effect.SetActive(false);
        effect.SetActive(true);
    }

    private void EndReveal()
    {
        // Disabled also comes here when no reveal is running, and then the time scale is left as
        // it is.
        if (isAnimationActive)
            Time.Scale = 1;
        isAnimationActive = false;
    }
}
