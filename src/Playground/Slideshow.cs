/*
 * Keeps the index of the shown view and passes key presses to Show, which wraps the index,
 * activates that view and deactivates the others.
 */
namespace Marchwyn.Playground;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Shows one view at a time: the arrow keys step through them, digits jump to one.</summary>
public sealed class Slideshow : Component
{
    private static readonly string[] Digits = ["1", "2", "3", "4", "5", "6", "7", "8", "9"];

    private int current;

    public List<SceneObject> Views { get; set; }

    protected override void Started() => Show(0);

    protected override void Frame()
    {
        var input = World.Current.Input;
        if (input.WasKeyPressed("Right"))
            Show(current + 1);
        // Adding Count - 1 steps back without a negative index, as % keeps the sign: with 4 views,
        // 0 becomes 3, and 2 becomes 5 % 4 = 1.
        if (input.WasKeyPressed("Left"))
            Show(current + Views.Count - 1);
        for (int i = 0; i < Math.Min(Views.Count, Digits.Length); i++)
            if (input.WasKeyPressed(Digits[i]))
                Show(i);
    }

    private void Show(int view)
    {
        current = view % Views.Count;
        for (int i = 0; i < Views.Count; i++)
            Views[i].SetActive(i == current);
    }
}
