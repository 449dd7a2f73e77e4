/*
 * Keeps baked images between runs. The constructor loads the index into a dictionary; GetOrCreate
 * then looks a key up, reads and verifies its pixels, and on any miss calls the factory and
 * appends the result. Lookups and reads take no lock, while appends and disposal hold the gate,
 * because they share the file handles and the two end positions. A process without the lock file
 * sees only the entries that were there when it started, plus nothing of its own.
 */
namespace Marchwyn.Desktop.Art.Baking;

using System.Buffers;
using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using K4os.Compression.LZ4;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Microsoft.Win32.SafeHandles;

/// <summary>
/// A disk cache of baked images, keyed by a hash of their inputs. It has two append-only files: compressed pixels and
/// an index. A corrupt entry is simply baked again, and nothing that the disk does is ever an error to the caller.
/// </summary>
internal sealed class ImageCache : IDisposable
{
    /// <summary>Above this size the cache is cleared, to drop stale entries.</summary>
    private const long MaxBytes = 400L << 20;

    private readonly ConcurrentDictionary<UInt128, Entry> entries = new();
    private readonly Lock gate = new();
    private readonly string folder;

    // written without a buffer: closing one writes again, and fails again on a full disk
    private SafeFileHandle? dataFile;
    private SafeFileHandle? indexFile;
    private FileStream? writerLock;
    private long dataEnd;
    private long indexEnd;
    /// <summary>
    /// Read outside the gate as a quick test, then again inside it before appending.
    /// </summary>
    private volatile bool isWritable;

    /// <summary>
    /// Stored on disk as its raw 48 bytes, so a change to the fields or their order makes existing
    /// indexes useless.
    /// </summary>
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
            // The sum can't include itself, so it counts as zero both when writing and when
            // verifying.
            var blank = this with { Checksum = 0 };
            return this with
            {
                Checksum = Crc(Crc(0, MemoryMarshal.AsBytes(new ReadOnlySpan<Entry>(in blank))), compressed),
            };
        }

        private static uint Crc(uint sum, ReadOnlySpan<byte> bytes)
        {
            // The cast drops an incomplete last block: of 20 bytes, two blocks cover 16 and the
            // loop below adds the other 4.
            foreach (ulong block in MemoryMarshal.Cast<byte, ulong>(bytes))
                sum = BitOperations.Crc32C(sum, block);
            foreach (byte rest in bytes[(bytes.Length & ~7)..])
                sum = BitOperations.Crc32C(sum, rest);
            return sum;
        }
    }

    public ImageCache(string folder)
    {
        this.folder = folder;
        try
        {
            Directory.CreateDirectory(folder);
            string indexPath = Path.Combine(folder, "pictures.list"),
                dataPath = Path.Combine(folder, "pictures.pixels");
            // Comes before the size check, because only the writer may delete the files.
            writerLock = TryBecomeWriter(Path.Combine(folder, "pictures.lock"));
            if (writerLock is not null && File.Exists(dataPath) && new FileInfo(dataPath).Length > MaxBytes)
            {
                File.Delete(indexPath);
                File.Delete(dataPath);
            }
            // Lets other processes keep the files open while the writer appends to them or deletes
            // them.
            const FileShare Shared = FileShare.ReadWrite | FileShare.Delete;
            dataFile = File.OpenHandle(dataPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, Shared);
            indexFile = File.OpenHandle(indexPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, Shared);
            ReadIndex(indexFile, RandomAccess.GetLength(dataFile));
            // Set last, when both files are open and ReadIndex has found where to append.
            isWritable = writerLock is not null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Info($"the image cache is unavailable: {exception.Message}");
            Dispose();
        }
    }

    public BakedImage GetOrCreate(UInt128 key, Func<BakedImage> create)
    {
        // Two threads that miss the same key both create and append it; the later entry wins. If
        // the factory throws, nothing is stored.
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
            isWritable = false;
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
            // The open stream is the lock: until it is disposed, opening the file elsewhere
            // throws.
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }

    private void ReadIndex(SafeFileHandle file, long size)
    {
        var stored = new Entry[RandomAccess.GetLength(file) / Unsafe.SizeOf<Entry>()];
        int length = RandomAccess.Read(file, MemoryMarshal.AsBytes(stored.AsSpan()), 0);
        // Skips entries that reach beyond the pixel file, subtracting because offset plus length
        // could overflow. A later entry replaces an earlier one with the same key.
        foreach (var entry in stored.AsSpan(0, length / Unsafe.SizeOf<Entry>()))
            if (entry.Offset >= 0 && entry.Length >= 0 && entry.Offset <= size - entry.Length)
                entries[entry.Key] = entry;
        dataEnd = size;
        // half an entry, from a full disk or a kill, is overwritten
        indexEnd = (long)stored.Length * Unsafe.SizeOf<Entry>();
    }

    private BakedImage? Read(Entry entry)
    {
        byte[] rented = ArrayPool<byte>.Shared.Rent(entry.Length);
        var compressed = rented.AsSpan(0, entry.Length);
        try
        {
            // The checksum also covers the width and height, so it must match before they
            // determine an allocation.
            if (
                dataFile is not { } file
                || RandomAccess.Read(file, compressed, entry.Offset) != entry.Length
                || entry.WithChecksum(compressed) != entry
            )
                return null;
            byte[] decompressed = GC.AllocateUninitializedArray<byte>(entry.Width * entry.Height * 4);
            // Decode returns a negative number on failure, and a short result would leave
            // uninitialised bytes in the image.
            return LZ4Codec.Decode(compressed, decompressed) == decompressed.Length
                ? new BakedImage(entry.Width, entry.Height, decompressed, entry.Corner)
                : null;
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            // Dispose can close the file during a read, since reads don't take the gate.
            return null;
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(rented);
        }
    }

    private void Write(UInt128 key, BakedImage image)
    {
        if (!isWritable)
            return;
        // Room for the worst case, as incompressible pixels grow slightly.
        byte[] compressed = ArrayPool<byte>.Shared.Rent(LZ4Codec.MaximumOutputSize(image.Pixels.Length));
        int length = LZ4Codec.Encode(image.Pixels, compressed);
        try
        {
            lock (gate)
                if (isWritable)
                    Append(key, image, compressed.AsSpan(0, length));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            StopWriting(exception.Message);
        }
        ArrayPool<byte>.Shared.Return(compressed);
    }

    private void Append(UInt128 key, BakedImage image, ReadOnlySpan<byte> compressed)
    {
        if (DiskSpace.IsScarce(folder))
        {
            StopWriting("the disk is nearly full");
            return;
        }
        var entry = new Entry(
            key,
            dataEnd,
            compressed.Length,
            image.Width,
            image.Height,
            image.Offset,
            Checksum: 0
        ).WithChecksum(compressed);
        // a writable cache has both files
        RandomAccess.Write(dataFile!, compressed, dataEnd);
        // Written after the pixels, so that a failure between the two leaves unreferenced bytes
        // and not an entry without pixels. The ends advance only when both writes have succeeded.
        RandomAccess.Write(indexFile!, MemoryMarshal.AsBytes(new ReadOnlySpan<Entry>(in entry)), indexEnd);
        dataEnd += compressed.Length;
        indexEnd += Unsafe.SizeOf<Entry>();
        // Published last, so that no lookup finds an entry before its pixels are written.
        entries[key] = entry;
    }

    /// <summary>What is in the cache stays readable.</summary>
    private void StopWriting(string reason)
    {
        // The handles stay open for Read; only Dispose closes them.
        isWritable = false;
        Log.WarnOnce($"new images are not cached: {reason}");
    }
}
