/*
 * Colours one child image white and the others grey, moving on by one with each tick of the time
 * controller while enabled.
 */
namespace Marchwyn.UI;

/// <summary>A row of dots whose highlight moves on every second.</summary>
public sealed class UIWaitingPointProgress : Component
{
    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    /// <summary>
    /// Collected on first use and then kept, so images added later do not join the row.
    /// </summary>
    private List<Image>? children;
    private int index;

    public IReadOnlyList<Image> GetChildren() => children ??= Object.GetAllInChildren<Image>(includeInactive: true);

    /// <summary>
    /// No image has index -1, so all turn grey. The position is kept, and the next tick continues
    /// from it.
    /// </summary>
    public void SetStartVisual() => Highlight(-1);

    protected override void Enabled()
    {
        SetStartVisual();
        TimeController.OnTickAction += HandleOnTickAction;
    }

    protected override void Disabled() => TimeController.OnTickAction -= HandleOnTickAction;

    private void HandleOnTickAction()
    {
        Highlight(index);
        // Wraps to the first dot: with 3 dots the order is 0, 1, 2, 0. The minimum of 1 avoids a
        // division by zero when there are no images.
        index = (index + 1) % Math.Max(1, GetChildren().Count);
    }

    private void Highlight(int highlightedIndex)
    {
        for (int i = 0; i < GetChildren().Count; i++)
            GetChildren()[i].Color = i == highlightedIndex ? Color.White : Grey;
    }
}
