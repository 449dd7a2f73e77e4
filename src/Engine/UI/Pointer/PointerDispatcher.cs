namespace Marchwyn.Engine.UI.Pointer;

using System.Numerics;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Controls;

/// <summary>Tracks the pointer from press to release and dispatches its events to widgets.</summary>
internal sealed class PointerDispatcher(WidgetSystem widgets, InputState input)
{
    /// <summary>The distance in reference pixels from which a move counts as a drag.</summary>
    private const float DragThreshold = 12;

    /// <summary>The longest pause within a double click.</summary>
    private const float DoubleClickSeconds = 0.3f;

    /// <summary>Within this distance of its field, in reference pixels, a click counts as one on a form's button.</summary>
    private const float FormRadius = 350;

    /// <summary>
    /// The longest pause between the Enter key and a click that repeats it: the hand has to move to the mouse.
    /// </summary>
    private const float SubmitSeconds = 0.6f;

    private SceneObject? pressed;
    private SceneObject? dragged;
    private Control? hovered;
    private Vector2 start;
    private Vector2 last;
    private bool isInside;
    private bool isDragging;
    private bool canClick;
    private SceneObject? clicked;
    private (double End, float Radius, Vector2 Center) repetition;
    private bool isIgnored;
    private double pressTime;
    private (float Seconds, float Radius)? nextSurprise;
    private (double End, float Radius, Vector2 Pointer) surprise;

    /// <summary>Also for a press that had begun before the surprise.</summary>
    public bool IsIgnoring => (isIgnored || IsTooEarly) && (input.IsDown || input.WasReleased);

    public double ClickTime { get; private set; } = double.NegativeInfinity;

    private bool IsTooEarly => IsBeforeReaction(pressTime) && GetDistance(surprise.Pointer) <= surprise.Radius;

    /// <summary>
    /// The second half of a double click whose first half has closed what was clicked, or a click on the button of a
    /// form that the Enter key has just closed: it isn't meant for what appears in that place.
    /// </summary>
    private bool IsRepetition =>
        clicked is not null
        && clicked is not { IsDestroyed: false, IsActive: true }
        && Time.ExactReal < repetition.End
        && GetDistance(repetition.Center) <= repetition.Radius;

    private bool IsOverPressed =>
        PointerListeners.FindListener(widgets.UnderPointer, PointerEventKinds.Press) == pressed;

    private PointerEvent CurrentEvent => new(input.Pointer, start);

    public void ForgetClick() => clicked = null;

    public void NoteSubmit(SceneObject field) =>
        NoteClick(field, SubmitSeconds, FormRadius, widgets.View.ToPixels(field.Position));

    public void IgnorePresses(float seconds, float radius) => nextSurprise = (seconds, radius);

    public bool IsBeforeReaction(double time) => time < surprise.End;

    public void Update()
    {
        if (nextSurprise is { } next)
        {
            surprise = (Time.ExactReal + next.Seconds, next.Radius, last);
            nextSurprise = null;
        }
        if (input.WasPressed)
            Press();
        else if ((input.IsDown || input.WasReleased) && input.Pointer != last)
            Move();
        if (input.WasCancelled)
        {
            canClick = false;
            RaisePointerLeft();
        }
        if (input.WasReleased || input.WasCancelled)
            Release();
        if (input.Wheel != 0)
            Dispatch(
                PointerListeners.FindListener(widgets.UnderPointer, PointerEventKinds.Wheel),
                static (component, _, steps) => component.WheelScrolled(steps),
                input.Wheel
            );
        // a hit test walks all widgets, so a pointer that rests beside the controls is not tested again
        if (input.Pointer != last || hovered is not null)
            Hover();
        last = input.Pointer;
    }

    private void Hover()
    {
        hovered?.IsHovered = false;
        hovered = isDragging ? null : widgets.UnderPointer?.GetInParents<Control>();
        hovered?.IsHovered = true;
    }

    private void Press()
    {
        pressTime = Time.ExactReal;
        isIgnored = IsRepetition || IsTooEarly;
        if (isIgnored)
            return;
        start = last = input.Pointer;
        var hit = widgets.UnderPointer;
        widgets.Selected = hit?.GetInParents<Control>()?.Object;
        pressed = PointerListeners.FindListener(hit, PointerEventKinds.Press);
        dragged = PointerListeners.FindListener(hit, PointerEventKinds.Drag);
        isInside = canClick = true;
        isDragging = false;
        // stop scrolling lists, or a button on one would move away before the release
        for (var ancestor = hit; ancestor is not null; ancestor = ancestor.Parent)
            ancestor.Get<ScrollView>()?.HandlePress();
        Dispatch(pressed, static (component, pointer, _) => component.PointerPressed(pointer));
    }

    private void Move()
    {
        if (!isDragging && GetDistance(start) > DragThreshold && dragged.Exists())
        {
            dragged = FindDragTarget(input.Pointer - start);
            isDragging = true;
            canClick = false;
            // dragging a list cancels the press on its button
            if (dragged != pressed)
                RaisePointerLeft();
            Dispatch(dragged, static (component, pointer, _) => component.DragBegan(pointer));
        }
        if (isDragging)
            Dispatch(dragged, static (component, pointer, _) => component.Dragged(pointer));
        bool isOver = IsOverPressed;
        if (isInside && !isOver)
            RaisePointerLeft();
        else if (!isInside && isOver && canClick)
        {
            isInside = true;
            Dispatch(pressed, static (component, pointer, _) => component.PointerReturned(pointer));
        }
    }

    /// <summary>A scroll view that can't move in this direction passes the drag to its ancestors.</summary>
    private SceneObject? FindDragTarget(Vector2 direction)
    {
        var found = dragged;
        while (found?.Get<ScrollView>() is { } view && !view.ScrollsAlong(direction))
            found = PointerListeners.FindListener(found.Parent, PointerEventKinds.Drag);
        return found ?? dragged;
    }

    private void Release()
    {
        bool isClick = IsOverPressed && canClick;
        Dispatch(pressed, static (component, pointer, _) => component.PointerReleased(pointer));
        if (isClick && pressed is not null)
        {
            NoteClick(pressed, DoubleClickSeconds, DragThreshold, start);
            surprise = default;
            Dispatch(pressed, static (component, pointer, _) => component.PointerClicked(pointer));
        }
        if (isDragging)
            Dispatch(dragged, static (component, pointer, _) => component.DragEnded(pointer));
        pressed = dragged = null;
        isDragging = false;
    }

    private void NoteClick(SceneObject target, float seconds, float radius, Vector2 center)
    {
        (clicked, ClickTime) = (target, Time.ExactReal);
        repetition = (ClickTime + seconds, radius, center);
    }

    /// <summary>How far the pointer is from a point of the screen, in reference pixels.</summary>
    private float GetDistance(Vector2 point) =>
        Vector2.Distance(input.Pointer, point) / Canvas.ScaleFor(input.ScreenSize, CanvasFit.ByAspectRatio);

    private void RaisePointerLeft()
    {
        if (!isInside)
            return;
        isInside = false;
        Dispatch(pressed, static (component, pointer, _) => component.PointerLeft(pointer));
    }

    private void Dispatch(SceneObject? obj, Action<Component, PointerEvent, float> hook, float steps = 0)
    {
        if (!obj.Exists())
            return;
        // a hook may add components or remove them
        for (int i = 0; i < obj.Components.Count; i++)
            if (obj.Components[i] is { IsRunning: true } component)
                SafeCall.Run(
                    component,
                    (hook, pointer: CurrentEvent, steps),
                    static (target, args) => args.hook(target, args.pointer, args.steps)
                );
    }
}
