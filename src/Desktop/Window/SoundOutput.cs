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
    private const uint AudioSubsystem = 0x10;
    private const ushort Float32Format = 0x8120;

    /// <summary>About a fiftieth of a second: short enough for a click, long enough for a busy machine.</summary>
    private const ushort BufferFrames = 1024;

    private readonly Mixer mixer;
    private readonly AudioCallback callback;
    private readonly uint device;

    private SoundOutput(Mixer mixer)
    {
        this.mixer = mixer;
        callback = FillBuffer;
        var desired = new AudioFormat
        {
            Rate = Mixer.SampleRate,
            SampleFormat = Float32Format,
            Channels = 2,
            BufferFrames = BufferFrames,
            Callback = Marshal.GetFunctionPointerForDelegate(callback),
        };
        device = InitSubSystem(AudioSubsystem) == 0 ? OpenAudioDevice(0, 0, in desired, 0, 0) : 0;
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate void AudioCallback(IntPtr data, IntPtr samples, int bytes);

    /// <summary>Null on a machine without a sound device: the game then plays on in silence.</summary>
    public static SoundOutput? TryOpen(World world, string cacheFolder)
    {
        SilenceDriverMessages();
        var output = new SoundOutput(world.Mixer);
        if (output.device == 0)
        {
            Log.Info("there is no sound device: playing silently");
            return null;
        }
        world.Sounds.Preload(Path.Combine(cacheFolder, "sounds"));
        world.Mixer.HasOutput = true;
        PauseAudioDevice(output.device, 0);
        return output;
    }

    public void Dispose()
    {
        CloseAudioDevice(device);
        GC.KeepAlive(callback);
        mixer.HasOutput = false;
    }

    // without a sound card, Linux's sound library prints eight lines about its configuration
    private static unsafe void SilenceDriverMessages()
    {
        if (
            OperatingSystem.IsLinux()
            && NativeLibrary.TryLoad("libasound.so.2", out nint library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint setHandler)
        )
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&IgnoreMessage);

        [UnmanagedCallersOnly]
        static void IgnoreMessage() { }
    }

    private unsafe void FillBuffer(IntPtr data, IntPtr samples, int bytes) =>
        mixer.Read(new Span<float>((void*)samples, bytes / sizeof(float)));

    [StructLayout(LayoutKind.Sequential)]
    private struct AudioFormat
    {
        public int Rate;
        public ushort SampleFormat;
        public byte Channels,
            Silence;
        public ushort BufferFrames,
            Unused;
        public uint Size;
        public IntPtr Callback,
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
        in AudioFormat desired,
        IntPtr obtained,
        int allowedChanges
    );

    [LibraryImport("SDL2", EntryPoint = "SDL_PauseAudioDevice")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void PauseAudioDevice(uint device, int isPaused);

    [LibraryImport("SDL2", EntryPoint = "SDL_CloseAudioDevice")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void CloseAudioDevice(uint device);
}
