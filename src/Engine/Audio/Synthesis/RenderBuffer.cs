namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>The left, right and reverb-send channels that a sound is rendered into.</summary>
internal sealed class RenderBuffer(int length)
{
    public float[] Left { get; } = new float[length];
    public float[] Right { get; } = new float[length];
    public float[] ReverbSend { get; } = new float[length];
    public int Length => length;

    public void Add(int index, float left, float right, float reverbSend)
    {
        if (index < 0 || index >= length)
            return;

        Left[index] += left;
        Right[index] += right;
        ReverbSend[index] += reverbSend;
    }
}
