namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>
/// The left, right and reverb-send channels that a sound is rendered into. Writes wrap around for loops.
/// </summary>
internal sealed class RenderBuffer(int length, bool loops)
{
    public float[] Left { get; } = new float[length];
    public float[] Right { get; } = new float[length];
    public float[] ReverbSend { get; } = new float[length];
    public int Length => length;
    public bool Loops => loops;

    public void Add(int index, float left, float right, float reverbSend)
    {
        if (loops)
            index = (index % length + length) % length;
        else if (index < 0 || index >= length)
            return;

        Left[index] += left;
        Right[index] += right;
        ReverbSend[index] += reverbSend;
    }
}
