/*
 * Shows one task in its open, pending or done state. Init ties the row to a task type and draws it
 * for the first time; after that the controller's static event leads through
 * HandleOnOfferStateChanged to SetProgress, which switches the parts. While a task is pending, a
 * tween fills the bar and a routine moves the dots. The row listens only while it is enabled.
 */
namespace Marchwyn.UI;

/// <summary>The row of a free-rubies task. All its parts are optional.</summary>
public sealed class GuiPreOfferwallEntry : Component
{
    private const float DotSeconds = 0.75f;

    private Routine? dots;
    private Tween? fillTween;

    public Text? TextTitle { get; set; }
    public Text? TextDescription { get; set; }
    public Text? TextRubieReward { get; set; }
    public Image? ImageTaskLogo { get; set; }
    public Image? ImageTaskTypeLogo { get; set; }
    public SceneObject? ImageProcessing { get; set; }
    public Text? TextProcessingLabel { get; set; }
    public Text? TextCountLabel { get; set; }
    public Image? ImageProgressFillbar { get; set; }
    public SceneObject? ImageDone { get; set; }
    public Button? Button { get; set; }
    public PreOfferwallType Type { get; set; }

    public void Init(PreOfferwallTask task, OfferWallEntryInfo entryInfo)
    {
        // Set first, since the terms below, the time lookup and the later event filter depend on
        // it.
        Type = task.Type;
        TextTitle?.Term = $"PreOfferwall.{Type}.Title";
        TextDescription?.Term = $"PreOfferwall.{Type}.Description";
        ImageTaskLogo?.Sprite = entryInfo.Logo;
        ImageTaskTypeLogo?.Sprite = entryInfo.TaskTypeLog;
        TextCountLabel?.Object.SetActive(Type == PreOfferwallType.NativeShareEverywhere);
        SetProgress(task, PreOfferwallController.Instance.GetTimeByType(Type));
    }

    public void SetProgress(PreOfferwallTask task, float seconds)
    {
        bool isPending = task.State == PreOfferwallState.Pending;
        bool isDone = task.State == PreOfferwallState.Done;
        ShowReward(task);
        TextProcessingLabel?.Object.SetActive(isPending);
        ImageProcessing?.SetActive(isPending);
        ImageDone?.SetActive(isDone);
        // the bar and the done mark take the button's place
        Button?.Object.SetActive(task.State == PreOfferwallState.Open);
        TextDescription?.Object.SetActive(!isDone);
        ImageTaskTypeLogo?.Object.SetActive(!isDone && ImageTaskTypeLogo.Sprite is not null);
        // The old routine has to stop in every state, because its loop has no end and would go on
        // writing to the label.
        dots?.Stop();
        if (!isPending)
            return;
        fillTween?.Stop();
        // The bar starts empty and fills evenly over the seconds passed in: with 20 seconds it is
        // half full after 10.
        ImageProgressFillbar?.Fill = 0;
        fillTween = ImageProgressFillbar?.FillTo(1, seconds).Ease(Ease.Linear);
        dots = StartRoutine(AnimateProgress(task));
    }

    public IEnumerator<Wait> AnimateProgress(PreOfferwallTask task)
    {
        // Chosen once, when the routine starts. A change of state shows up because SetProgress
        // stops this routine and starts another if needed.
        string text = task.State switch
        {
            PreOfferwallState.Pending => Helpers.GetLocalizedString("PreOfferwall.Processing"),
            PreOfferwallState.Done => Helpers.GetLocalizedString("PreOfferwall.Done"),
            _ => "",
        };
        // The count runs 0, 1, 2, 3 and back to 0, so the label gains up to three dots and then
        // loses them all.
        for (int count = 0; ; count = (count + 1) % 4)
        {
            TextProcessingLabel?.Value = text + new string('.', count);
            yield return Wait.Seconds(DotSeconds);
        }
    }

    public void HandleOnOfferStateChanged(PreOfferwallTask task, float seconds)
    {
        if (task.Type == Type)
            SetProgress(task, seconds);
        else if (task.IsShare && PreOfferwallController.Instance.Find(Type) is { } own)
            ShowReward(own); // all shares draw on one allowance
    }

    public void ActionClicked() => PreOfferwallController.Instance.StartAction(Type);

    protected override void Enabled() => PreOfferwallController.OnOfferStateChanged += HandleOnOfferStateChanged;

    protected override void Disabled()
    {
        PreOfferwallController.OnOfferStateChanged -= HandleOnOfferStateChanged;
        dots?.Stop();
    }

    private void ShowReward(PreOfferwallTask task) =>
        TextRubieReward?.Value = $"{(task.IsOfferWall ? ">" : "")}{task.TaskReward.RewardValue}";
}
