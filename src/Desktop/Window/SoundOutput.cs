namespace Marchwyn.Desktop.Window;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Feeds the mixer's stream to the audio device on the device's thread, so that slow frames cause no dropouts. It looks
/// for a device again and again: one can be unplugged, and a sound server can start later than the game, or restart.
/// </summary>
internal sealed partial class SoundOutput
{
    private const uint AudioSubsystem = 0x10;
    private const ushort Float32Format = 0x8120;

    /// <summary>
    /// 43 ms: short enough for a click. With half of it, a battle on a busy machine crackles five times as often.
    /// </summary>
    private const ushort BufferFrames = 2048;

    /// <summary>Looking for a device takes 10 ms of a processor's time.</summary>
    private static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(3);

    private static readonly TimeSpan MaxClosingTime = TimeSpan.FromSeconds(1);

    private readonly World world;
    private readonly string cacheFolder;
    private readonly AudioCallback callback;
    private readonly ManualResetEventSlim isClosing = new();
    private readonly Thread thread;
    private Task? preloading;
    private uint device;
    private volatile bool isOpen;

    public SoundOutput(World world, string cacheFolder)
    {
        (this.world, this.cacheFolder) = (world, cacheFolder);
        callback = FillBuffer;
        SilenceDriverMessages();
        // looking for a device takes longer than a frame
        thread = new Thread(KeepOpen) { IsBackground = true, Name = "sound output" };
        thread.Start();
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate void AudioCallback(IntPtr data, IntPtr samples, int bytes);

    /// <summary>Called each frame. Without a device the game plays on in silence.</summary>
    public void Update()
    {
        bool hasOutput = isOpen;
        if (world.Mixer.HasOutput == hasOutput)
            return;
        if (hasOutput)
            preloading ??= world.Sounds.Preload(Path.Combine(cacheFolder, "sounds"));
        world.Mixer.HasOutput = hasOutput;
    }

    /// <summary>
    /// Returns false when a sound server hangs: the window library still waits for it, and can't be ended then.
    /// </summary>
    public bool TryEnd()
    {
        isClosing.Set();
        bool hasEnded = thread.Join(MaxClosingTime);
        world.Mixer.HasOutput = false;
        return hasEnded;
    }

    private void KeepOpen()
    {
        bool isSilenceLogged = false;
        do
        {
            if (isOpen && GetAudioDeviceStatus(device) == 0)
            {
                Close();
                Log.Info("the sound device is gone");
            }
            // only when the main thread has taken the voices back from the last device's thread
            else if (!isOpen && !world.Mixer.HasOutput)
            {
                if (TryOpen())
                    Log.Info("there is sound");
                else if (!isSilenceLogged)
                    Log.Info("there is no sound device: playing silently until there is one");
                isSilenceLogged = true;
            }
        } while (!isClosing.Wait(CheckInterval));
        Close();
    }

    // a connection to a sound server that has ended is only given up with the whole subsystem
    private bool TryOpen()
    {
        var desired = new AudioFormat
        {
            Rate = Mixer.SampleRate,
            SampleFormat = Float32Format,
            Channels = 2,
            BufferFrames = BufferFrames,
            Callback = Marshal.GetFunctionPointerForDelegate(callback),
        };
        if (InitSubSystem(AudioSubsystem) != 0)
            return false;
        device = OpenAudioDevice(0, 0, in desired, 0, 0);
        if (device == 0)
        {
            QuitSubSystem(AudioSubsystem);
            return false;
        }
        PauseAudioDevice(device, 0);
        return isOpen = true;
    }

    private void Close()
    {
        if (!isOpen)
            return;
        CloseAudioDevice(device);
        QuitSubSystem(AudioSubsystem);
        isOpen = false;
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

    private unsafe void FillBuffer(IntPtr data, IntPtr samples, int bytes)
    {
        var output = new Span<float>((void*)samples, bytes / sizeof(float));
        if (world.Mixer.HasOutput)
            world.Mixer.Read(output);
        else
            output.Clear();
    }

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

    [LibraryImport("SDL2", EntryPoint = "SDL_QuitSubSystem")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void QuitSubSystem(uint systems);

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

    /// <summary>0 = stopped: the device is gone.</summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetAudioDeviceStatus")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int GetAudioDeviceStatus(uint device);

    [LibraryImport("SDL2", EntryPoint = "SDL_CloseAudioDevice")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void CloseAudioDevice(uint device);
}
