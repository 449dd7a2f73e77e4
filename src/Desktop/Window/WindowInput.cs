namespace Marchwyn.Desktop;

using Marchwyn.Engine;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Input;

/// <summary>Tells the game what mouse and keyboard do. The left button is the one finger that the game knows.</summary>
internal sealed class WindowInput
{
    private readonly InputState input;
    private readonly GraphicsDeviceManager graphics;
    private bool isDown;
    private int wheel;

    public WindowInput(GameWindow window, InputState input, GraphicsDeviceManager graphics)
    {
        this.input = input;
        this.graphics = graphics;
        window.KeyDown += (_, key) => Press(key.Key);
        window.KeyUp += (_, key) => input.ReleaseKey(NameOf(key.Key));
        window.TextInput += (_, letter) => input.Type(letter.Character);
    }

    public void Read()
    {
        var mouse = Mouse.GetState();
        var place = new System.Numerics.Vector2(mouse.X, mouse.Y);
        input.MovePointer(place);
        bool down = mouse.LeftButton == ButtonState.Pressed;
        if (down && !isDown)
            input.PressPointer(place);
        else if (!down && isDown)
            input.ReleasePointer(place);
        isDown = down;
        if (mouse.ScrollWheelValue != wheel)
            input.TurnWheel((mouse.ScrollWheelValue - wheel) / 120f);
        wheel = mouse.ScrollWheelValue;
    }

    private void Press(Keys key)
    {
        var keys = Keyboard.GetState();
        if (key == Keys.F11 || (key == Keys.Enter && (keys.IsKeyDown(Keys.LeftAlt) || keys.IsKeyDown(Keys.RightAlt))))
            graphics.ToggleFullScreen();
        else
            input.PressKey(NameOf(key));
    }

    private static string NameOf(Keys key) => key switch
    {
        >= Keys.A and <= Keys.Z => ((char)(key - Keys.A + 'a')).ToString(),
        >= Keys.D0 and <= Keys.D9 => ((char)(key - Keys.D0 + '0')).ToString(),
        Keys.Enter => "Return",
        Keys.Back => "Backspace",
        _ => key.ToString(),
    };
}
