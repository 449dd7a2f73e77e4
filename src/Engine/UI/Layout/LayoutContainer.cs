namespace Marchwyn.Engine.UI.Layout;

/// <summary>The base of widgets that position and size their object's children.</summary>
public abstract class LayoutContainer : Widget
{
    private readonly List<Rect> children = [];
    private Insets padding;

    /// <summary>The space around all children.</summary>
    public Insets Padding
    {
        get => padding;
        set => SetAndInvalidate(out padding, value);
    }

    internal sealed override int SizePriority => 3;

    internal abstract void Arrange(Rect rect);

    /// <summary>The children to lay out: active ones that don't ignore the layout.</summary>
    protected List<Rect> GetLayoutChildren()
    {
        children.Clear();
        for (int i = 0; i < Object.ChildCount; i++)
            if (Object.Child(i) is { IsSelfActive: true, RectOrNull: { IgnoresLayout: false } rect })
                children.Add(rect);
        return children;
    }

    protected void SetAndInvalidate<T>(out T field, T value)
    {
        field = value;
        Object.RectOrNull?.ContentChanged();
    }

    protected internal override void Enabled() => Rect.ContentChanged();
}
