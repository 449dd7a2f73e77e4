/*
 * Lights one dot after another on TimeController's ticks, starting over after the last.
 */
namespace Marchwyn.UI;

/// <summary>A row of dots: each second the next one is white.</summary>
public sealed class UIWaitingPointProgress : Component
{
    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    private List<Image>? children;
    /// <summary>
    /// The dot for the next tick; it is not reset on enabling, so the row resumes where it stopped.
    /// </summary>
    private int index;

    public IReadOnlyList<Image> GetChildren() => children ??= Object.GetAllInChildren<Image>(inactiveToo: true);

    /// <summary>
    /// No dot has index -1, so all turn grey.
    /// </summary>
    public void SetStartVisual() => Light(-1);

    protected override void Enabled()
    {
        SetStartVisual();
        TimeController.OnTickAction += HandleOnTickAction;
    }

    protected override void Disabled() => TimeController.OnTickAction -= HandleOnTickAction;

    private void HandleOnTickAction()
    {
        Light(index);
        // Three dots give 0, 1, 2, 0; Math.Max prevents a division by zero when there are none.
        index = (index + 1) % Math.Max(1, GetChildren().Count);
    }

    private void Light(int lit)
    {
        for (int i = 0; i < GetChildren().Count; i++)
            GetChildren()[i].Color = i == lit ? Color.White : Grey;
    }
}
