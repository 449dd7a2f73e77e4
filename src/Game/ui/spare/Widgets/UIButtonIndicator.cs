namespace Marchwyn.UI;

/// <summary>A badge with a count, hidden at zero and while its button is selected.</summary>
public class UIButtonIndicator : Component
{
    public static event Action? OnButtonIndicatorIncreased;

    private Tween? tween;
    private bool isSelected;

    public Text? TextIndicator { get; set; }
    public SceneObject GoIndicator { get; set; }
    public int Count { get; private set; }

    public virtual void ActionOnSelect(bool select)
    {
        if (select)
            SetIndicator(0, false);
        isSelected = select;
    }

    public virtual void SetIndicator(int amount, bool increase)
    {
        if (isSelected)
            return;
        Count = amount;
        TextIndicator?.Value = $"{amount}";
        GoIndicator.SetActive(amount > 0);
        tween?.Stop();
        GoIndicator.LocalScale = Vector3.One;
        tween = GoIndicator.PunchScale(new Vector3(0.2f), 0.25f);
        if (increase)
            OnButtonIndicatorIncreased?.Invoke();
    }

    // a count may be set before the badge is first shown
    protected override void Created() => SetIndicator(Count, false);
}
