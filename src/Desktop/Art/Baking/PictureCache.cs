/*
 * Keeps baked pictures on disk between runs. The constructor loads the index into a dictionary;
 * GetOrPaint looks a key up there, reads and verifies the pixels, and paints on a miss. Write then
 * appends the pixels and an index record, but only in the process that holds the lock file. The
 * gate guards the files and the append position while writing and closing; reads go without it.
 */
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
internal sealed class PictureCache : IDisposable
{
    /// <summary>Above this size the cache is cleared, to drop stale entries.</summary>
    private const long MostBytes = 400L << 20;

    private readonly ConcurrentDictionary<UInt128, Entry> entries = new();
    private readonly Lock gate = new();
    private SafeFileHandle? pixels;
    private FileStream? list;
    /// <summary>
    /// The open lock file; null if another process holds it, or once the cache is closed.
    /// </summary>
    private FileStream? writing;
    /// <summary>
    /// Where the next compressed pixels go in the pixel file; changed under the gate after loading.
    /// </summary>
    private long end;

    private readonly record struct Entry(
        UInt128 Key,
        long Offset,
        int Length,
        int Width,
        int Height,
        Vector2 Corner,
        uint Sum
    )
    {
        /// <summary>The entry with a checksum over itself and its compressed pixels.</summary>
        public Entry Sealed(ReadOnlySpan<byte> packed)
        {
            // The sum can't cover itself, so it counts as 0 both when an entry is written and when
            // it is checked.
            var open = this with { Sum = 0 };
            return this with { Sum = Add(Add(0, MemoryMarshal.AsBytes(new ReadOnlySpan<Entry>(in open))), packed) };
        }

        private static uint Add(uint sum, ReadOnlySpan<byte> bytes)
        {
            // Whole groups of eight bytes go first, then the rest: 21 bytes make two groups, and
            // the loop below starts at 21 & ~7 = 16.
            foreach (ulong eight in MemoryMarshal.Cast<byte, ulong>(bytes))
                sum = BitOperations.Crc32C(sum, eight);
            foreach (byte rest in bytes[(bytes.Length & ~7)..])
                sum = BitOperations.Crc32C(sum, rest);
            return sum;
        }
    }

    public PictureCache(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            string listFile = Path.Combine(folder, "pictures.list"),
                pixelFile = Path.Combine(folder, "pictures.pixels");
            writing = TryBecomeWriter(Path.Combine(folder, "pictures.lock"));
            // Only the writer clears, and only at startup. The index goes first, so a failure in
            // between leaves pixels without entries rather than entries without pixels.
            if (writing is not null && File.Exists(pixelFile) && new FileInfo(pixelFile).Length > MostBytes)
            {
                File.Delete(listFile);
                File.Delete(pixelFile);
            }
            // Several processes keep these files open at once; the lock file alone decides who
            // appends.
            const FileShare Shared = FileShare.ReadWrite | FileShare.Delete;
            pixels = File.OpenHandle(pixelFile, FileMode.OpenOrCreate, FileAccess.ReadWrite, Shared);
            list = new FileStream(listFile, FileMode.OpenOrCreate, FileAccess.ReadWrite, Shared);
            ReadList(list, RandomAccess.GetLength(pixels));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Info($"the image cache is unavailable: {fault.Message}");
            // With the files closed, lookups miss and writes return early, so pictures are simply
            // painted each time.
            Dispose();
        }
    }

    public BakedPicture GetOrPaint(UInt128 key, Func<BakedPicture> paint)
    {
        // A damaged entry falls through to painting, and the new record replaces it in the
        // dictionary. Its old bytes stay in the file until the cache is cleared.
        if (entries.TryGetValue(key, out var entry) && Read(entry) is { } kept)
            return kept;
        var picture = paint();
        Write(key, picture);
        return picture;
    }

    public void Dispose()
    {
        lock (gate)
        {
            // The lock file is released last, so that no other process becomes the writer while
            // the index's buffer is still being flushed.
            list?.Dispose();
            pixels?.Dispose();
            writing?.Dispose();
            (list, pixels, writing) = (null, null, null);
        }
    }

    /// <summary>The first process on this machine writes the cache; the others only read it.</summary>
    private static FileStream? TryBecomeWriter(string file)
    {
        try
        {
            // FileShare.None makes this fail while another process has the file open. A file left
            // behind by an ended process doesn't block it.
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }

    private void ReadList(FileStream file, long size)
    {
        // The division drops an incomplete last record. At 48 bytes each, a file of 100 bytes
        // gives two records and leaves the stream at 96, where the next append overwrites the
        // remainder.
        var read = new Entry[file.Length / Unsafe.SizeOf<Entry>()];
        file.ReadExactly(MemoryMarshal.AsBytes(read.AsSpan()));
        // Records that point beyond the pixel file are skipped: with 100 bytes, a length of 30
        // allows offsets up to 70. For a repeated key the later record wins.
        foreach (var entry in read)
            if (entry.Offset >= 0 && entry.Length >= 0 && entry.Offset <= size - entry.Length)
                entries[entry.Key] = entry;
        end = size;
    }

    private BakedPicture? Read(Entry entry)
    {
        byte[] rented = ArrayPool<byte>.Shared.Rent(entry.Length);
        var packed = rented.AsSpan(0, entry.Length);
        try
        {
            // The checksum is verified before width and height are used to size the buffer. The
            // rented array may be longer than asked, hence the slice.
            if (
                pixels is not { } file
                || RandomAccess.Read(file, packed, entry.Offset) != entry.Length
                || entry.Sealed(packed) != entry
            )
                return null;
            byte[] whole = GC.AllocateUninitializedArray<byte>(entry.Width * entry.Height * 4);
            return LZ4Codec.Decode(packed, whole) == whole.Length
                ? new BakedPicture(entry.Width, entry.Height, whole, entry.Corner)
                : null;
        }
        catch (Exception fault) when (fault is IOException or ObjectDisposedException)
        {
            return null;
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(rented);
        }
    }

    private void Write(UInt128 key, BakedPicture picture)
    {
        // Checked before the costly compression, and again under the gate, because Dispose may
        // have run meanwhile.
        if (writing is null)
            return;
        byte[] packed = ArrayPool<byte>.Shared.Rent(LZ4Codec.MaximumOutputSize(picture.Pixels.Length));
        int length = LZ4Codec.Encode(picture.Pixels, packed);
        lock (gate)
        {
            if (writing is null || pixels is null || list is null)
                return;
            var entry = new Entry(key, end, length, picture.Width, picture.Height, picture.Corner, Sum: 0).Sealed(
                packed.AsSpan(0, length)
            );
            try
            {
                // Pixels, index, position, dictionary: in this order an entry becomes visible to
                // readers only once its pixels are written.
                RandomAccess.Write(pixels, packed.AsSpan(0, length), end);
                list.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<Entry>(in entry)));
                end += length;
                entries[key] = entry;
            }
            catch (IOException fault)
            {
                Log.WarnOnce($"the image cache can't be written: {fault.Message}");
                // One failed write ends caching for this run, reads included. The gate is already
                // held here, which works because Lock is reentrant.
                Dispose();
            }
        }
        ArrayPool<byte>.Shared.Return(packed);
    }
}
