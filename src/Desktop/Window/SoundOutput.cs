namespace Marchwyn.Desktop.Window;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Feeds the mixer's stream to the audio device on the device's thread, so that slow frames cause no dropouts.
/// </summary>
internal sealed partial class SoundOutput : IDisposable
{
    private const uint AudioSystem = 0x10;
    private const ushort Floats = 0x8120;

    /// <summary>About a fiftieth of a second: short enough for a click, long enough for a busy machine.</summary>
    private const ushort PieceFrames = 1024;

    private readonly Mixer mixer;
    private readonly Listener listener;
    private readonly uint device;

    private SoundOutput(Mixer mixer)
    {
        this.mixer = mixer;
        listener = Listen;
        var wanted = new AudioFormat
        {
            Rate = Mixer.Rate,
            Samples = Floats,
            Channels = 2,
            PieceFrames = PieceFrames,
            Listener = Marshal.GetFunctionPointerForDelegate(listener),
        };
        device = InitSubSystem(AudioSystem) == 0 ? OpenAudioDevice(0, 0, in wanted, 0, 0) : 0;
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate void Listener(IntPtr data, IntPtr samples, int bytes);

    /// <summary>Null on a machine without a sound device: the game then plays on in silence.</summary>
    public static SoundOutput? TryOpen(World world)
    {
        var output = new SoundOutput(world.Mixer);
        if (output.device == 0)
        {
            Log.Info("there is no sound device: playing silently");
            return null;
        }
        world.Sounds.Prepare();
        world.Mixer.HasListener = true;
        PauseAudioDevice(output.device, 0);
        return output;
    }

    public void Dispose()
    {
        CloseAudioDevice(device);
        GC.KeepAlive(listener);
        mixer.HasListener = false;
    }

    private unsafe void Listen(IntPtr data, IntPtr samples, int bytes) =>
        mixer.Read(new Span<float>((void*)samples, bytes / sizeof(float)));

    [StructLayout(LayoutKind.Sequential)]
    private struct AudioFormat
    {
        public int Rate;
        public ushort Samples;
        public byte Channels,
            Silence;
        public ushort PieceFrames,
            Unused;
        public uint Size;
        public IntPtr Listener,
            Data;
    }

    [LibraryImport("SDL2", EntryPoint = "SDL_InitSubSystem")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int InitSubSystem(uint systems);

    [LibraryImport("SDL2", EntryPoint = "SDL_OpenAudioDevice")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial uint OpenAudioDevice(
        IntPtr name,
        int isRecording,
        in AudioFormat wanted,
        IntPtr got,
        int mayDiffer
    );

    [LibraryImport("SDL2", EntryPoint = "SDL_PauseAudioDevice")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void PauseAudioDevice(uint device, int isPaused);

    [LibraryImport("SDL2", EntryPoint = "SDL_CloseAudioDevice")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void CloseAudioDevice(uint device);
}
