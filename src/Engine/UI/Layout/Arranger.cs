namespace Marchwyn.Engine.UI.Layout;

/// <summary>The base of widgets that position and size their object's children.</summary>
public abstract class Arranger : Widget
{
    private readonly List<Rect> members = [];
    private Edges padding;

    /// <summary>The space around all children.</summary>
    public Edges Padding
    {
        get => padding;
        set => Change(out padding, value);
    }

    internal sealed override int SizeRank => 3;

    internal abstract void Arrange(Rect rect);

    /// <summary>The children to lay out: active ones that don't float.</summary>
    protected List<Rect> FindMembers()
    {
        members.Clear();
        for (int i = 0; i < Object.ChildCount; i++)
            if (Object.Child(i) is { IsSelfActive: true, OwnRect: { Floats: false } rect })
                members.Add(rect);
        return members;
    }

    protected void Change<T>(out T field, T value)
    {
        field = value;
        Object.OwnRect?.ContentChanged();
    }

    protected internal override void Enabled() => Rect.ContentChanged();
}
