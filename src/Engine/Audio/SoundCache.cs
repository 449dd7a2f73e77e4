namespace Marchwyn.Engine.Audio;

using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Rendered sounds on disk, a file each. A file begins with a hash of its samples and of everything that they were
/// rendered from, so that one that is stale or damaged is simply rendered again.
/// </summary>
internal sealed class SoundCache(string soundsFolder)
{
    private const int HashSize = SHA256.HashSizeInBytes;

    private volatile string? folder;

    /// <summary>Null caches nothing.</summary>
    public string? Folder
    {
        get => folder;
        set => folder = value;
    }

    /// <summary>Whether the sound should be rendered into the cache.</summary>
    public bool Lacks(string path) => Folder is { } cache && !DiskSpace.IsScarce(cache) && Read(path) == null;

    public short[]? Read(string path)
    {
        try
        {
            if (GetFile(path) is not { } file || !File.Exists(file))
                return null;
            using var stream = File.OpenRead(file);
            var storedHash = new byte[HashSize];
            stream.ReadExactly(storedHash);
            var samples = new short[(stream.Length - HashSize) / sizeof(short)];
            stream.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
            return Hash(path, samples).SequenceEqual(storedHash) ? samples : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public void Write(string path, short[] samples)
    {
        try
        {
            if (GetFile(path) is not { } file)
                return;
            string directory = Path.GetDirectoryName(file)!; // the file is in the cache folder
            Directory.CreateDirectory(directory);
            if (DiskSpace.IsScarce(directory))
                return;
            using var stream = File.Create(file);
            stream.Write(Hash(path, samples));
            stream.Write(MemoryMarshal.AsBytes(samples.AsSpan()));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // another window may be writing the same sound
            Log.Info($"the sound {path} was not cached: {exception.Message}");
        }
    }

    private string? GetFile(string path) => Folder == null ? null : Path.Combine(Folder, path + ".samples");

    private byte[] Hash(string path, short[] samples)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(SoundCache).Module.ModuleVersionId.ToByteArray());
        foreach (string name in (string[])[path, "patches"])
            if (Path.Combine(soundsFolder, name + ".xml") is var source && File.Exists(source))
                hash.AppendData(File.ReadAllBytes(source));
        hash.AppendData(MemoryMarshal.AsBytes(samples.AsSpan()));
        return hash.GetHashAndReset();
    }
}
