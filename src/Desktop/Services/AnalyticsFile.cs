namespace Marchwyn.Desktop.Services;

using System.Text;
using Marchwyn.Engine.Data;

/// <summary>
/// The analytics lines of a profile, in a current and one older file, and how far they have been uploaded. Any thread
/// may call it.
/// </summary>
internal sealed class AnalyticsFile(string folder, long maxBytes = 1_000_000)
{
    private const byte LineEnd = (byte)'\n';

    private readonly Lock gate = new();
    private readonly string currentPath = Path.Combine(folder, "analytics.jsonl");
    private readonly string olderPath = Path.Combine(folder, "analytics.old.jsonl");

    /// <summary>Holds the number of uploaded bytes, counted through the older file and then the current one.</summary>
    private readonly string sentPath = Path.Combine(folder, "analytics.sent");

    /// <summary>The bytes that rotation has dropped in this run. Positions include them, and so outlast it.</summary>
    private long droppedBytes;

    private long SentBytes
    {
        get =>
            File.Exists(sentPath) && long.TryParse(File.ReadAllText(sentPath), out long sent) ? Math.Max(sent, 0) : 0;
        set => File.WriteAllText(sentPath, $"{Math.Max(value, 0)}");
    }

    public void Append(string line)
    {
        if (DiskSpace.IsScarce(folder))
            throw new IOException("the disk is nearly full");
        lock (gate)
        {
            // the player may have deleted the files
            if (SentBytes > Length(olderPath) + Length(currentPath))
                SentBytes = 0;
            if (Length(currentPath) >= maxBytes)
                Rotate();
            using var file = new FileStream(currentPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.Read);
            // a game that was killed may have left half a line
            file.Position = Math.Max(file.Length - 1, 0);
            if (file.ReadByte() is not (-1 or LineEnd))
                file.WriteByte(LineEnd);
            file.Write(Encoding.UTF8.GetBytes(line + '\n'));
        }
    }

    /// <summary>The oldest lines that were not uploaded, and the position after them for <see cref="MarkSent"/>.</summary>
    public (List<string> Lines, long End) ReadUnsent(int maxLines)
    {
        lock (gate)
        {
            byte[] bytes = [.. Read(olderPath), .. Read(currentPath)];
            int position = (int)Math.Min(SentBytes, bytes.Length);
            List<string> lines = [];
            while (lines.Count < maxLines && Array.IndexOf(bytes, LineEnd, position) is >= 0 and var end)
            {
                lines.Add(Encoding.UTF8.GetString(bytes, position, end - position));
                position = end + 1;
            }
            return (lines, droppedBytes + position);
        }
    }

    public void MarkSent(long end)
    {
        lock (gate)
            SentBytes = end - droppedBytes;
    }

    private static long Length(string path) => File.Exists(path) ? new FileInfo(path).Length : 0;

    private static byte[] Read(string path) => File.Exists(path) ? File.ReadAllBytes(path) : [];

    private void Rotate()
    {
        long dropped = Length(olderPath);
        // first, so that a crash in between sends lines twice rather than never
        if (File.Exists(sentPath))
            SentBytes -= dropped;
        File.Move(currentPath, olderPath, overwrite: true);
        droppedBytes += dropped;
    }
}
