namespace Marchwyn.Engine.Data;

/// <summary>Why the preferences don't reach the disk.</summary>
public enum SaveProblem
{
    None,
    DiskFull,

    /// <summary>The folder is read-only, gone or out of order.</summary>
    NotWritable,

    /// <summary>The game was started without a profile to save to.</summary>
    NoProfile,
}
