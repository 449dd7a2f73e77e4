namespace Marchwyn.UI;

/// <summary>One page dot of a scroll view.</summary>
public sealed class UIPageIndicator : Component
{
    public Image ImageOpen { get; set; }
    public Image ImageClosed { get; set; }

    public void SetOpenState(bool isOpen) => (ImageOpen.IsEnabled, ImageClosed.IsEnabled) = (isOpen, !isOpen);
}
