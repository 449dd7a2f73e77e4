namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.SwarmLogic;

/// <summary>Shows an arena without a battle: the camera follows waypoints until the pointer drags it.</summary>
public sealed class ArenaTour : Component
{
    private const float Height = 100;

    private Vector2 lastPointer;
    private float progress;
    private bool isGliding = true;

    /// <summary>Null if the scene has its own ground.</summary>
    public string? Arena { get; set; }

    /// <summary>Ground points as x z x z …; with a single one the camera stands still.</summary>
    public List<float> Waypoints { get; set; }

    public float Speed { get; set; } = 10;

    private int WaypointCount => Waypoints.Count / 2;

    protected override void Started()
    {
        if (Arena is not null)
            StartRoutine(Open(Arena));
        LookAt(Waypoint(0));
    }

    private IEnumerator<Wait> Open(string arena)
    {
        // camps, coins and free soldiers need the game's controllers
        yield return StartRoutine(OfflineRoom.Enter(arena));
        SwarmSpawnController.Instance.IsEnabled = false;
        CameraController.Instance.Object.SetActive(false);
    }

    protected override void LateFrame()
    {
        var input = World.Current.Input;
        isGliding &= WaypointCount > 1 && !input.IsDown;
        if (isGliding)
            Glide();
        else if (input.IsDown && !input.WasPressed)
            Drag(lastPointer - input.Pointer, 2 * Object.GetRequired<Camera>().Size / input.ScreenSize.Y);
        lastPointer = input.Pointer;
    }

    private void Glide()
    {
        var (from, to) = (Waypoint((int)progress), Waypoint((int)progress + 1));
        progress += Speed * Time.Delta / Vector2.Distance(from, to);
        LookAt(Vector2.Lerp(from, to, progress % 1));
    }

    private void Drag(Vector2 pixels, float unitsPerPixel) =>
        Object.Position += new Vector3(pixels.X, 0, -pixels.Y * MathF.Sqrt(2)) * unitsPerPixel;

    private Vector2 Waypoint(int index) =>
        new(Waypoints[index % WaypointCount * 2], Waypoints[index % WaypointCount * 2 + 1]);

    /// <summary>The camera looks down at 45 degrees, so its distance behind the point equals its height.</summary>
    private void LookAt(Vector2 ground) => Object.Position = new Vector3(ground.X, Height, ground.Y - Height);
}
