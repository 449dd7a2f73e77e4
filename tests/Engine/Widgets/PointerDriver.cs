namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;

/// <summary>Simulates pointer input, advancing a frame after each event.</summary>
internal sealed class PointerDriver(TestWorld test)
{
    private Vector2 position;

    /// <summary>Presses at the centre of an object and holds.</summary>
    public PointerDriver Press(string name) => Press(ScreenPositionOf(name));

    public PointerDriver Press(Vector2 point)
    {
        position = point;
        test.World.Input.PressPointer(point);
        test.Advance(0.04);
        return this;
    }

    public PointerDriver Move(float x, float y, int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            position += new Vector2(x, y) / frames;
            test.World.Input.MovePointer(position);
            test.Advance(0.04);
        }
        return this;
    }

    public void Release()
    {
        test.World.Input.ReleasePointer(position);
        test.Advance(0.04);
    }

    public void Tap(string name) => Press(name).Release();

    public static Vector2 ScreenPositionOf(string name)
    {
        var obj = Scenes.FindByName(name) ?? throw new InvalidOperationException($"{name} is not there");
        return Widgets.ToScreen(obj.ToWorld(new Vector3((obj.Rect.Min + obj.Rect.Max) / 2, 0)));
    }
}
