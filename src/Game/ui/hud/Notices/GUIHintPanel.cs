/*
 * Shows the hint that the tutorial currently asks for, each time the panel is enabled. CloseHint
 * starts the closing animation, and Close, run after it, unfreezes the armies and tells the
 * listeners which hint has ended. Without a hint to show, Enabled goes straight to Close, so the
 * armies are not left waiting.
 */
namespace Marchwyn.UI;

/// <summary>Explains strength or energy in the tutorial, and releases the frozen armies when it closes.</summary>
public sealed class GUIHintPanel : Component
{
    private const float CloseSeconds = 1;

    public delegate void OnHintPanelClosedHandler(Enums.HintType hintType);

    /// <summary>
    /// Also raised with HintType.None, when the panel was enabled without a hint.
    /// </summary>
    [PublicAPI]
    public static event OnHintPanelClosedHandler? OnHintPanelClosed;

    private Enums.HintType currentHint;

    public Animator? Animator { get; set; }
    public Text TextHint { get; set; }
    public SceneObject ContentHintAttack { get; set; }
    public SceneObject ContentHintEnergy { get; set; }

    public void ShowHint()
    {
        bool isEnergy = currentHint == Enums.HintType.Energy;
        ContentHintEnergy.SetActive(isEnergy);
        ContentHintAttack.SetActive(currentHint == Enums.HintType.Attack);
        TextHint.Value = Helpers.GetLocalizedString(
            isEnergy ? "Tutorial.Hint.Energy.Header" : "Tutorial.Hint.Strength.Header"
        );
        Animator?.SetTrigger("StartShow");
    }

    /// <summary>
    /// Close waits for the animation, or runs at once if there is no animator. Further calls during
    /// the wait are ignored, so one closing raises the event once.
    /// </summary>
    public void CloseHint()
    {
        if (Animator is null)
            Close();
        else if (!IsCallPending(nameof(Close)))
        {
            Animator.SetTrigger("StartIdle");
            CallLater(nameof(Close), CloseSeconds);
        }
    }

    public void Close()
    {
        SwarmsController.Instance.OrNull()?.FrezzeSwarms(false);
        OnHintPanelClosed?.Invoke(currentHint);
    }

    protected override void Enabled()
    {
        currentHint = TutorialController.Instance.GetCurrentHint();
        if (currentHint == Enums.HintType.None)
            Close();
        else
            ShowHint();
    }
}
