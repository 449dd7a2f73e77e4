namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Pointer;

public sealed partial class WidgetSystem
{
    private readonly WidgetList hitTestList = new();
    private PointerDispatcher? pointer;
    private SceneObject? selected;
    private SceneObject? hit;
    private int hitFrame = -1;
    private Vector2 hitPosition;

    /// <summary>The control that was pressed last, until something else is pressed.</summary>
    public SceneObject? Selected
    {
        get => selected is { IsDestroyed: false, IsActive: true } ? selected : null;
        set => selected = value;
    }

    /// <summary>The topmost object under the pointer that listens to it or blocks it; cached for the frame.</summary>
    public SceneObject? UnderPointer => HitTest().OrNull();

    /// <summary>
    /// Whether a widget was under the pointer in this frame, even if destroyed since: a tap that closes a window must
    /// not reach what is behind it.
    /// </summary>
    public bool IsPointerOver => HitTest() is not null;

    /// <summary>
    /// The current press, or the one that ends in this frame, was not meant for what is there now: see
    /// <see cref="IgnorePresses"/>, or it only repeats the click or the Enter key that has closed what was there.
    /// </summary>
    public bool IsIgnoringPress => pointer is { IsIgnoring: true };

    /// <summary>The real time at which a widget was clicked last, or a form submitted by the Enter key.</summary>
    public double ClickTime => pointer?.ClickTime ?? double.NegativeInfinity;

    /// <summary>
    /// Called when a window opens or closes by itself: a press that begins in the next seconds was meant for what was
    /// there before, and hits nothing. They count from the next frame, because this one may take long.
    /// </summary>
    /// <param name="radius">Who has moved the pointer farther by then, in reference pixels, has aimed anew.</param>
    public void IgnorePresses(float seconds, float radius = float.PositiveInfinity) =>
        pointer?.IgnorePresses(seconds, radius);

    /// <summary>Whether a key that went down at this time was not meant for what is there now, either.</summary>
    public bool IsBeforeReaction(double time) => pointer?.IsBeforeReaction(time) == true;

    /// <summary>
    /// Lets the next click, even if it follows at once, hit what lies behind the widget that was clicked. Otherwise it
    /// would be taken for the rest of a double click.
    /// </summary>
    public void ForgetClick() => pointer?.ForgetClick();

    /// <summary>The Enter key has submitted a form: a click on its button right after it only repeats that.</summary>
    internal void NoteSubmit(SceneObject field) => pointer?.NoteSubmit(field);

    internal void HandleInput() => (pointer ??= new PointerDispatcher(this, world.Input)).Update();

    private SceneObject? HitTest()
    {
        if (hitFrame != world.Clock.FrameCount || hitPosition != world.Input.Pointer)
        {
            hitFrame = world.Clock.FrameCount;
            hitPosition = world.Input.Pointer;
            hit = HitTest(hitPosition);
        }
        return hit;
    }

    private SceneObject? HitTest(Vector2 position)
    {
        if (HitTest(position, inWorld: false, View, Layers.All) is { } found)
            return found;
        return Camera.Main is { } camera ? HitTest(position, inWorld: true, camera.View, camera.VisibleLayers) : null;
    }

    private SceneObject? HitTest(Vector2 position, bool inWorld, in CameraView view, Layers layers)
    {
        Collect(hitTestList, inWorld, view, layers);
        for (int i = hitTestList.Count - 1; i >= 0; i--)
        {
            ref readonly var entry = ref hitTestList[i];
            if (
                entry.State.TakesInput
                && entry.State.Clip?.Contains(position) != false
                && ContainsPoint(entry.Object, position - entry.State.Shift, view)
                && (
                    PointerListeners.GetKinds(entry.Object) != PointerEventKinds.None
                    || (!inWorld && BlocksPointer(entry.Object))
                )
            )
                return entry.Object;
        }
        return null;
    }

    private static bool ContainsPoint(SceneObject obj, Vector2 position, in CameraView view) =>
        obj.RectOrNull is { } rect && ScreenToLocal(obj, position, view) is { } point && rect.ContainsLocal(point);

    /// <summary>Only applied to screen canvases: labels in the world never block taps.</summary>
    private static bool BlocksPointer(SceneObject obj)
    {
        for (int i = 0; i < obj.Components.Count; i++)
            if (obj.Components[i] is Widget { IsRunning: true, BlocksPointer: true })
                return true;
        return false;
    }
}
