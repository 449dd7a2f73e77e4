namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;

/// <summary>Simulates pointer input, advancing a frame after each event.</summary>
internal sealed class Hand(TestWorld test)
{
    private Vector2 place;

    /// <summary>Presses at the centre of an object and holds.</summary>
    public Hand Press(string name) => Press(PlaceOf(name));

    public Hand Press(Vector2 at)
    {
        place = at;
        test.World.Input.PressPointer(at);
        test.Advance(0.04);
        return this;
    }

    public Hand Move(float x, float y, int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            place += new Vector2(x, y) / frames;
            test.World.Input.MovePointer(place);
            test.Advance(0.04);
        }
        return this;
    }

    public void Release()
    {
        test.World.Input.ReleasePointer(place);
        test.Advance(0.04);
    }

    public void Tap(string name) => Press(name).Release();

    public static Vector2 PlaceOf(string name)
    {
        var thing = Scenes.FindByName(name) ?? throw new InvalidOperationException($"{name} is not there");
        return Widgets.ToScreen(thing.ToWorld(new Vector3((thing.Rect.Min + thing.Rect.Max) / 2, 0)));
    }
}
