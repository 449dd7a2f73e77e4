namespace Marchwyn.Desktop;

using System.Text;

/// <summary>
/// A console that can't be written to is no reason to end the game: its output may go to a file on a full disk, or to a
/// terminal that has been closed.
/// </summary>
internal sealed class FaultTolerantWriter(TextWriter console) : TextWriter
{
    public override Encoding Encoding => console.Encoding;

    public static void UseForConsole()
    {
        Console.SetOut(new FaultTolerantWriter(Console.Out));
        Console.SetError(new FaultTolerantWriter(Console.Error));
    }

    public override void Write(char value) => Write($"{value}");

    public override void WriteLine(string? value) => Write(value + NewLine);

    public override void Write(string? value)
    {
        try
        {
            console.Write(value);
        }
        catch (IOException)
        {
            // there is no better place to say so
        }
    }
}
