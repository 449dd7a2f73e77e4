namespace Marchwyn.Engine.Input;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>
/// The screen size, one pointer and the keyboard, as reported by the window. Every press and release is seen by a
/// frame, even if both happen between two frames.
/// </summary>
public sealed class InputState
{
    private readonly Queue<(bool Down, Vector2 Position, bool IsCancelled)> buttonEvents = new();
    private readonly HashSet<string> heldKeys = [];
    private readonly HashSet<string> pressedKeys = [];
    private readonly List<char> typed = [];

    /// <summary>In pixels; the reference resolution when there is no window.</summary>
    public Vector2 ScreenSize { get; private set; } = new(1920, 1080);

    /// <summary>The pointer's current or last position, in pixels from the upper left.</summary>
    public Vector2 Pointer { get; private set; }

    public bool IsDown { get; private set; }
    public bool WasPressed { get; private set; }
    public bool WasReleased { get; private set; }

    /// <summary>The press has ended without a release that the window could see, and means nothing.</summary>
    public bool WasCancelled { get; private set; }

    /// <summary>Wheel steps of this frame, up is positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>Characters typed in this frame, with '\b' for backspace and '\r' for return.</summary>
    public IReadOnlyList<char> Typed => typed;

    public event Action? ScreenChanged;

    private Vector2 nextPointer;
    private float nextWheel;
    private readonly List<char> nextTyped = [];
    private readonly HashSet<string> nextPressedKeys = [];

    /// <summary>
    /// Whether a key went down in this frame. Names are single letters in lower case, "Escape", "Return", "Left" …
    /// </summary>
    public bool WasKeyPressed(string key) => pressedKeys.Contains(key);

    public bool IsKeyDown(string key) => heldKeys.Contains(key);

    public void Resize(Vector2 pixels)
    {
        if (ScreenSize == pixels || pixels.X < 1 || pixels.Y < 1)
            return;
        ScreenSize = pixels;
        SafeCall.Raise("screen", ScreenChanged);
    }

    public void MovePointer(Vector2 pixels) => nextPointer = pixels;

    public void PressPointer(Vector2 pixels) => EnqueueButtonEvent(true, pixels);

    public void ReleasePointer(Vector2 pixels) => EnqueueButtonEvent(false, pixels);

    /// <summary>The window has lost the mouse, and won't hear of a release.</summary>
    public void CancelPress() => buttonEvents.Enqueue((false, nextPointer, true));

    public void ScrollWheel(float steps) => nextWheel += steps;

    public void TypeCharacter(char character) => nextTyped.Add(character);

    public void PressKey(string key)
    {
        heldKeys.Add(key);
        nextPressedKeys.Add(key);
    }

    public void ReleaseKey(string key) => heldKeys.Remove(key);

    private void EnqueueButtonEvent(bool down, Vector2 pixels)
    {
        buttonEvents.Enqueue((down, pixels, false));
        nextPointer = pixels;
    }

    internal void BeginFrame()
    {
        WasPressed = false;
        WasReleased = false;
        WasCancelled = false;
        Pointer = nextPointer;
        // one event per frame: a click within one frame becomes a press now and a release in the next
        if (buttonEvents.TryDequeue(out var buttonEvent))
        {
            WasPressed = buttonEvent.Down && !IsDown;
            WasReleased = !buttonEvent.Down && IsDown && !buttonEvent.IsCancelled;
            WasCancelled = buttonEvent.IsCancelled && IsDown;
            IsDown = buttonEvent.Down;
            Pointer = buttonEvent.Position;
        }
        Wheel = nextWheel;
        nextWheel = 0;
        typed.Clear();
        typed.AddRange(nextTyped);
        nextTyped.Clear();
        pressedKeys.Clear();
        pressedKeys.UnionWith(nextPressedKeys);
        nextPressedKeys.Clear();
    }
}
