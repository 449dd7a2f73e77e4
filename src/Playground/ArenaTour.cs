namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.SwarmLogic;

/// <summary>Shows an arena without a battle: the camera glides over it until a hand drags it.</summary>
public sealed class ArenaTour : Component
{
    private const float Height = 100;

    private Vector2 lastPointer;
    private float way;
    private bool isGliding = true;

    /// <summary>None where the scene brings its own ground.</summary>
    public string? Arena { get; set; }

    /// <summary>Where the camera glides, as x z x z … on the ground; it stays at a single one.</summary>
    public List<float> Stops { get; set; }

    public float Speed { get; set; } = 10;

    private int StopCount => Stops.Count / 2;

    protected override void Started()
    {
        if (Arena is not null)
            StartRoutine(Open(Arena));
        LookAt(Stop(0));
    }

    private IEnumerator<Wait> Open(string arena)
    {
        // camps, coins and free soldiers need the whole game around them
        yield return StartRoutine(ShortCut.To(arena));
        SwarmSpawnController.Instance.IsEnabled = false;
        CameraController.Instance.Object.SetActive(false);
    }

    protected override void LateFrame()
    {
        var input = World.Current.Input;
        isGliding &= StopCount > 1 && !input.IsDown;
        if (isGliding)
            Glide();
        else if (input.IsDown && !input.WasPressed)
            Drag(lastPointer - input.Pointer, 2 * Object.Need<Camera>().Size / input.ScreenSize.Y);
        lastPointer = input.Pointer;
    }

    private void Glide()
    {
        var (from, to) = (Stop((int)way), Stop((int)way + 1));
        way += Speed * Time.Delta / Vector2.Distance(from, to);
        LookAt(Vector2.Lerp(from, to, way % 1));
    }

    private void Drag(Vector2 pixels, float unitsPerPixel) =>
        Object.Position += new Vector3(pixels.X, 0, -pixels.Y * MathF.Sqrt(2)) * unitsPerPixel;

    private Vector2 Stop(int index) => new(Stops[index % StopCount * 2], Stops[index % StopCount * 2 + 1]);

    /// <summary>The camera looks down at 45 degrees, so it stands as far back as it stands high.</summary>
    private void LookAt(Vector2 ground) => Object.Position = new Vector3(ground.X, Height, ground.Y - Height);
}
