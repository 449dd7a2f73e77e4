namespace Marchwyn.Desktop;

using Marchwyn.Engine;
using Microsoft.Xna.Framework.Audio;

/// <summary>Brings the mixer's stream to the loudspeaker, a few short pieces ahead of what is heard.</summary>
internal sealed class SoundOutput : IDisposable
{
    private const int PieceFrames = Mixer.Rate / 100;
    private const int FewestPieces = 5;
    private const int MostPieces = 16;

    private readonly Mixer mixer;
    private readonly DynamicSoundEffectInstance output;
    private readonly float[] samples = new float[2 * PieceFrames];
    private readonly byte[] bytes = new byte[4 * PieceFrames];
    private int ahead = FewestPieces;

    private SoundOutput(Mixer mixer, DynamicSoundEffectInstance output)
    {
        this.mixer = mixer;
        this.output = output;
        mixer.HasListener = true;
        Feed();
        output.Play();
    }

    /// <summary>Null on a machine without a sound device: the game then plays on in silence.</summary>
    public static SoundOutput? TryOpen(World world)
    {
        try
        {
            var output = new DynamicSoundEffectInstance(Mixer.Rate, AudioChannels.Stereo);
            world.Sounds.Prepare();
            return new SoundOutput(world.Mixer, output);
        }
        catch (NoAudioHardwareException)
        {
            Log.Info("there is no sound device: playing silently");
            return null;
        }
    }

    /// <summary>Call it once a frame.</summary>
    public void Feed()
    {
        // ran dry: on this machine frames may take longer, so stay further ahead from now on
        if (output.PendingBufferCount == 0)
            ahead = Math.Min(ahead + 2, MostPieces);
        while (output.PendingBufferCount < ahead)
        {
            mixer.Read(samples);
            for (int i = 0; i < samples.Length; i++)
                BitConverter.TryWriteBytes(bytes.AsSpan(2 * i), (short)(samples[i] * short.MaxValue));
            output.SubmitBuffer(bytes);
        }
    }

    public void Dispose()
    {
        mixer.HasListener = false;
        output.Dispose();
    }
}
