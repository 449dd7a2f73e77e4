namespace Marchwyn.Engine.UI.Pointer;

using System.Numerics;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Controls;

/// <summary>Tracks the pointer from press to release and dispatches its events to widgets.</summary>
internal sealed class Finger(WidgetSystem widgets, InputState input)
{
    /// <summary>The distance in reference pixels from which a move counts as a drag.</summary>
    private const float DragStart = 12;

    private SceneObject? pressed;
    private SceneObject? dragged;
    private Vector2 start;
    private Vector2 last;
    private bool isInside;
    private bool isDragging;
    private bool mayClick;

    private bool IsOverPressed => PointerWishes.FindListener(widgets.Touched, PointerWish.Press) == pressed;

    private Touch Touch => new(input.Pointer, start, input.Pointer - last);

    public void Run()
    {
        if (input.WasPressed)
            Press();
        else if ((input.IsDown || input.WasReleased) && input.Pointer != last)
            Move();
        if (input.WasReleased)
            Release();
        if (input.Wheel != 0)
            Tell(
                PointerWishes.FindListener(widgets.Touched, PointerWish.Wheel),
                static (component, _, steps) => component.WheelTurned(steps),
                input.Wheel
            );
        last = input.Pointer;
    }

    private void Press()
    {
        start = last = input.Pointer;
        var touched = widgets.Touched;
        widgets.Selected = touched?.GetInParents<Control>()?.Object;
        pressed = PointerWishes.FindListener(touched, PointerWish.Press);
        dragged = PointerWishes.FindListener(touched, PointerWish.Drag);
        isInside = mayClick = true;
        isDragging = false;
        // stop scrolling lists, or a button on one would move away before the release
        for (var place = touched; place is not null; place = place.Parent)
            place.Get<ScrollView>()?.Hold();
        Tell(pressed, static (component, touch, _) => component.PointerPressed(touch));
    }

    private void Move()
    {
        float far = Vector2.Distance(input.Pointer, start) / Canvas.ScaleFor(input.ScreenSize, CanvasFit.ByShape);
        if (!isDragging && far > DragStart && dragged.Exists())
        {
            dragged = FindPulled(input.Pointer - start);
            isDragging = true;
            mayClick = false;
            // dragging a list cancels the press on its button
            if (dragged != pressed)
                Leave();
            Tell(dragged, static (component, touch, _) => component.DragBegan(touch));
        }
        if (isDragging)
            Tell(dragged, static (component, touch, _) => component.Dragged(touch));
        bool isOver = IsOverPressed;
        if (isInside && !isOver)
            Leave();
        else if (!isInside && isOver && mayClick)
        {
            isInside = true;
            Tell(pressed, static (component, touch, _) => component.PointerReturned(touch));
        }
    }

    /// <summary>A scroll view that can't move in this direction passes the drag to its ancestors.</summary>
    private SceneObject? FindPulled(Vector2 way)
    {
        var found = dragged;
        while (found?.Get<ScrollView>() is { } view && !view.Follows(way))
            found = PointerWishes.FindListener(found.Parent, PointerWish.Drag);
        return found ?? dragged;
    }

    private void Release()
    {
        bool isClick = IsOverPressed && mayClick;
        Tell(pressed, static (component, touch, _) => component.PointerReleased(touch));
        if (isClick)
            Tell(pressed, static (component, touch, _) => component.PointerClicked(touch));
        if (isDragging)
            Tell(dragged, static (component, touch, _) => component.DragEnded(touch));
        pressed = dragged = null;
        isDragging = false;
    }

    private void Leave()
    {
        if (!isInside)
            return;
        isInside = false;
        Tell(pressed, static (component, touch, _) => component.PointerLeft(touch));
    }

    private void Tell(SceneObject? thing, Action<Component, Touch, float> hook, float steps = 0)
    {
        if (!thing.Exists())
            return;
        // a hook may add components or remove them
        for (int i = 0; i < thing.Components.Count; i++)
            if (thing.Components[i] is { IsRunning: true } component)
                Guard.Run(
                    component,
                    (hook, pointer: Touch, steps),
                    static (one, told) => told.hook(one, told.pointer, told.steps)
                );
    }
}
