namespace Marchwyn.Core;

/// <summary>
/// The only place where the game reads the device's clock. The player can set that clock, so timers that guard a
/// reward use <see cref="CountdownClock"/> instead.
/// </summary>
public static class DeviceClock
{
#pragma warning disable RS0030 // this class is the replacement that the banned symbols point to
    /// <summary>Tests put a fake clock here; closing the world restores the real one.</summary>
    internal static TimeProvider Provider { get; set; } = TimeProvider.System;
#pragma warning restore RS0030

    public static DateTime UtcNow => Provider.GetUtcNow().UtcDateTime;

    public static DateTime Now => Provider.GetLocalNow().LocalDateTime;
}
