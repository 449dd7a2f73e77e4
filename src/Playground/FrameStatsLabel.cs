/*
 * Counts frames and, once at least Interval has passed, writes averages over that span into the
 * Text on the same object, then starts a new count.
 */
namespace Marchwyn.Playground;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;

/// <summary>Shows frame rate, frame time and draw calls, updated twice a second.</summary>
public sealed class FrameStatsLabel : Component
{
    private const float Interval = 0.5f;

    private float lastReport;
    private int frames;

    public WandererSpawner Spawner { get; set; }

    protected override void Frame()
    {
        frames++;
        if (Time.Real - lastReport < Interval)
            return;
        var stats = World.Current.Stats;
        // Divides by the time really elapsed, not by Interval: 31 frames in 0.52 s give 60 fps.
        Object.GetRequired<Text>().Value = $"""
            {Spawner.SpawnedCount} soldiers
            {frames / (Time.Real - lastReport):0} fps
            {stats.Milliseconds:0.0} ms per frame
            {stats.Quads} quads, {stats.Batches} batches
            """;
        lastReport = Time.Real;
        frames = 0;
    }
}
