namespace Marchwyn.Desktop.Art.Baking;

using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Marchwyn.Engine.Rendering;

/// <summary>Computes cache keys from all inputs of an image: its files, its size and the program's build.</summary>
internal sealed class PictureKeys
{
    // another build may rasterise the same file differently
    private static readonly string Program =
        $"{typeof(PictureKeys).Module.ModuleVersionId} {typeof(Sprite).Module.ModuleVersionId}";

    private readonly ConcurrentDictionary<string, string> files = new();

    public UInt128 Of(string what, params IEnumerable<string> paintedFrom)
    {
        string all = string.Join(
            '\n',
            paintedFrom.Select(file => files.GetOrAdd(file, HashOf)).Prepend(what).Prepend(Program)
        );
        return BinaryPrimitives.ReadUInt128LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(all)));
    }

    private static string HashOf(string file) => Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file)));
}
