namespace Marchwyn.Desktop.Art.Baking;

using System.Buffers;
using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using K4os.Compression.LZ4;
using Marchwyn.Engine.Runtime;
using Microsoft.Win32.SafeHandles;

/// <summary>
/// A disk cache of baked images, keyed by a hash of their inputs. It has two append-only files: compressed pixels and
/// an index. A corrupt entry is simply baked again.
/// </summary>
internal sealed class ImageCache : IDisposable
{
    /// <summary>Above this size the cache is cleared, to drop stale entries.</summary>
    private const long MaxBytes = 400L << 20;

    private readonly ConcurrentDictionary<UInt128, Entry> entries = new();
    private readonly Lock gate = new();
    private SafeFileHandle? dataFile;
    private FileStream? indexFile;
    private FileStream? writerLock;
    private long end;

    private readonly record struct Entry(
        UInt128 Key,
        long Offset,
        int Length,
        int Width,
        int Height,
        Vector2 Corner,
        uint Checksum
    )
    {
        /// <summary>The entry with a checksum over itself and its compressed pixels.</summary>
        public Entry WithChecksum(ReadOnlySpan<byte> compressed)
        {
            var blank = this with { Checksum = 0 };
            return this with
            {
                Checksum = Crc(Crc(0, MemoryMarshal.AsBytes(new ReadOnlySpan<Entry>(in blank))), compressed),
            };
        }

        private static uint Crc(uint sum, ReadOnlySpan<byte> bytes)
        {
            foreach (ulong block in MemoryMarshal.Cast<byte, ulong>(bytes))
                sum = BitOperations.Crc32C(sum, block);
            foreach (byte rest in bytes[(bytes.Length & ~7)..])
                sum = BitOperations.Crc32C(sum, rest);
            return sum;
        }
    }

    public ImageCache(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            string indexPath = Path.Combine(folder, "pictures.list"),
                dataPath = Path.Combine(folder, "pictures.pixels");
            writerLock = TryBecomeWriter(Path.Combine(folder, "pictures.lock"));
            if (writerLock is not null && File.Exists(dataPath) && new FileInfo(dataPath).Length > MaxBytes)
            {
                File.Delete(indexPath);
                File.Delete(dataPath);
            }
            const FileShare Shared = FileShare.ReadWrite | FileShare.Delete;
            dataFile = File.OpenHandle(dataPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, Shared);
            indexFile = new FileStream(indexPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, Shared);
            ReadIndex(indexFile, RandomAccess.GetLength(dataFile));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Info($"the image cache is unavailable: {exception.Message}");
            Dispose();
        }
    }

    public BakedImage GetOrCreate(UInt128 key, Func<BakedImage> create)
    {
        if (entries.TryGetValue(key, out var entry) && Read(entry) is { } cached)
            return cached;
        var image = create();
        Write(key, image);
        return image;
    }

    public void Dispose()
    {
        lock (gate)
        {
            indexFile?.Dispose();
            dataFile?.Dispose();
            writerLock?.Dispose();
            (indexFile, dataFile, writerLock) = (null, null, null);
        }
    }

    /// <summary>The first process on this machine writes the cache; the others only read it.</summary>
    private static FileStream? TryBecomeWriter(string file)
    {
        try
        {
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }

    private void ReadIndex(FileStream file, long size)
    {
        var stored = new Entry[file.Length / Unsafe.SizeOf<Entry>()];
        file.ReadExactly(MemoryMarshal.AsBytes(stored.AsSpan()));
        foreach (var entry in stored)
            if (entry.Offset >= 0 && entry.Length >= 0 && entry.Offset <= size - entry.Length)
                entries[entry.Key] = entry;
        end = size;
    }

    private BakedImage? Read(Entry entry)
    {
        byte[] rented = ArrayPool<byte>.Shared.Rent(entry.Length);
        var compressed = rented.AsSpan(0, entry.Length);
        try
        {
            if (
                dataFile is not { } file
                || RandomAccess.Read(file, compressed, entry.Offset) != entry.Length
                || entry.WithChecksum(compressed) != entry
            )
                return null;
            byte[] decompressed = GC.AllocateUninitializedArray<byte>(entry.Width * entry.Height * 4);
            return LZ4Codec.Decode(compressed, decompressed) == decompressed.Length
                ? new BakedImage(entry.Width, entry.Height, decompressed, entry.Corner)
                : null;
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            return null;
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(rented);
        }
    }

    private void Write(UInt128 key, BakedImage image)
    {
        if (writerLock is null)
            return;
        byte[] compressed = ArrayPool<byte>.Shared.Rent(LZ4Codec.MaximumOutputSize(image.Pixels.Length));
        int length = LZ4Codec.Encode(image.Pixels, compressed);
        lock (gate)
        {
            if (writerLock is null || dataFile is null || indexFile is null)
                return;
            var entry = new Entry(key, end, length, image.Width, image.Height, image.Offset, Checksum: 0).WithChecksum(
                compressed.AsSpan(0, length)
            );
            try
            {
                RandomAccess.Write(dataFile, compressed.AsSpan(0, length), end);
                indexFile.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<Entry>(in entry)));
                end += length;
                entries[key] = entry;
            }
            catch (IOException exception)
            {
                Log.WarnOnce($"the image cache can't be written: {exception.Message}");
                Dispose();
            }
        }
        ArrayPool<byte>.Shared.Return(compressed);
    }
}
