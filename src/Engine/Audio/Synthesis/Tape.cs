namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>
/// The left, right and reverb-send channels that a sound is rendered into. Writes wrap around for loops.
/// </summary>
internal sealed class Tape(int length, bool loops)
{
    public float[] Left { get; } = new float[length];
    public float[] Right { get; } = new float[length];
    public float[] Room { get; } = new float[length];
    public int Length => length;
    public bool Loops => loops;

    public void Add(int place, float left, float right, float room)
    {
        if (loops)
            place = (place % length + length) % length;
        else if (place < 0 || place >= length)
            return;

        Left[place] += left;
        Right[place] += right;
        Room[place] += room;
    }
}
