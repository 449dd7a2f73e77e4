namespace Marchwyn.Desktop.Art.Baking;

using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Marchwyn.Engine.Rendering;

/// <summary>Computes cache keys from all inputs of an image: its files, its size and the program's build.</summary>
internal sealed class ImageCacheKeys
{
    // another build may rasterise the same file differently
    private static readonly string BuildId =
        $"{typeof(ImageCacheKeys).Module.ModuleVersionId} {typeof(Sprite).Module.ModuleVersionId}";

    private readonly ConcurrentDictionary<string, string> fileHashes = new();

    public UInt128 Compute(string description, params IEnumerable<string> sourceFiles)
    {
        string all = string.Join(
            '\n',
            sourceFiles.Select(file => fileHashes.GetOrAdd(file, HashFile)).Prepend(description).Prepend(BuildId)
        );
        return BinaryPrimitives.ReadUInt128LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(all)));
    }

    private static string HashFile(string file) => Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file)));
}
