/*
 * Flattens the object trees of canvases into one array in drawing order. Begin empties the list
 * for a view, Add walks a canvas depth-first so that parents precede their children, and Sort then
 * puts lower orders first. Until Sort has run, the indexer returns entries in the order they were
 * added.
 */
namespace Marchwyn.Engine.UI.Drawing;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>The active objects of canvases from back to front, each with its inherited state.</summary>
internal sealed class WidgetList
{
    private Entry[] entries = new Entry[256];
    private long[] keys = new long[256];
    private bool isSorted;

    public readonly record struct Entry(SceneObject Object, InheritedState State);

    public int Count { get; private set; }

    public ref readonly Entry this[int index] => ref entries[index];

    /// <summary>The view that the list was built for.</summary>
    public CameraView View { get; private set; }

    public void Begin(in CameraView view)
    {
        View = view;
        // Needs the old Count, so it comes before the reset; it drops the references to the
        // previous objects.
        Array.Clear(entries, 0, Count);
        Count = 0;
        isSorted = true;
    }

    public void Add(Canvas canvas) => Visit(canvas.Object, InheritedState.ForCanvas(canvas, this));

    /// <summary>Applies canvas orders; ties keep the tree order.</summary>
    public void Sort()
    {
        if (!isSorted)
            Array.Sort(keys, entries, 0, Count);
        isSorted = true;
    }

    private void Visit(SceneObject obj, InheritedState state)
    {
        var components = obj.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Widget { IsRunning: true } widget)
                widget.ModifyState(ref state);
        if (state.IsHidden)
            return;
        // Stored between the two passes: ModifyState affects this entry and the children,
        // ModifyChildState only what the children receive.
        Append(obj, state);
        if (obj.ChildCount == 0)
            return;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Widget { IsRunning: true } widget)
                widget.ModifyChildState(ref state);
        for (int i = 0; i < obj.ChildCount; i++)
            if (obj.Child(i) is { IsActive: true } child)
                Visit(child, state);
    }

    private void Append(SceneObject obj, in InheritedState state)
    {
        if (Count == entries.Length)
        {
            Array.Resize(ref entries, Count * 2);
            Array.Resize(ref keys, Count * 2);
        }
        // The order takes the high half and the index the low half, so two objects of order 2 at
        // indices 4 and 5 stay in that sequence, which Array.Sort alone doesn't promise.
        keys[Count] = ((long)state.Order << 32) + Count;
        isSorted &= Count == 0 || keys[Count] > keys[Count - 1];
        entries[Count++] = new Entry(obj, state);
    }
}
