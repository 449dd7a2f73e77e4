namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Pointer;

public sealed partial class WidgetSystem
{
    private readonly WidgetWalk touchable = new();
    private Finger? finger;
    private SceneObject? selected;
    private SceneObject? touched;
    private int touchedFrame = -1;
    private Vector2 touchedPlace;

    /// <summary>The control that was pressed last, until something else is pressed.</summary>
    public SceneObject? Selected
    {
        get => selected is { IsGone: false, IsActive: true } ? selected : null;
        set => selected = value;
    }

    /// <summary>The topmost object under the pointer that listens to it or blocks it; cached for the frame.</summary>
    public SceneObject? Touched => FindTouched().OrNull();

    /// <summary>
    /// Whether a widget was under the pointer in this frame, even if destroyed since: a tap that closes a window must
    /// not reach what is behind it.
    /// </summary>
    public bool IsTouched => FindTouched() is not null;

    internal void HandleInput() => (finger ??= new Finger(this, world.Input)).Run();

    private SceneObject? FindTouched()
    {
        if (touchedFrame != world.Clock.FrameCount || touchedPlace != world.Input.Pointer)
        {
            touchedFrame = world.Clock.FrameCount;
            touchedPlace = world.Input.Pointer;
            touched = FindTouched(touchedPlace);
        }
        return touched;
    }

    private SceneObject? FindTouched(Vector2 place)
    {
        if (FindTouched(place, inWorld: false, View, Layers.All) is { } found)
            return found;
        return Camera.Main is { } camera ? FindTouched(place, inWorld: true, camera.View, camera.Shows) : null;
    }

    private SceneObject? FindTouched(Vector2 place, bool inWorld, in CameraView view, Layers shown)
    {
        Walk(touchable, inWorld, view, shown);
        for (int i = touchable.Count - 1; i >= 0; i--)
        {
            ref readonly var entry = ref touchable[i];
            if (
                entry.Look.TakesInput
                && entry.Look.Clip?.Has(place) != false
                && IsOver(entry.Object, place - entry.Look.Shift, view)
                && (PointerWishes.Of(entry.Object) != PointerWish.None || (!inWorld && HoldsOff(entry.Object)))
            )
                return entry.Object;
        }
        return null;
    }

    private static bool IsOver(SceneObject thing, Vector2 place, in CameraView view) =>
        thing.OwnRect is { } rect && FindPoint(thing, place, view) is { } point && rect.Has(point);

    /// <summary>Only applied to screen canvases: labels in the world never block taps.</summary>
    private static bool HoldsOff(SceneObject thing)
    {
        for (int i = 0; i < thing.Components.Count; i++)
            if (thing.Components[i] is Widget { IsRunning: true, Blocks: true })
                return true;
        return false;
    }
}
