/*
 * Reads the state and owner of a ConquerObject each frame and turns them into the colours of a
 * ring and an optional flag. Nothing is stored between frames except the flag's first colour, so
 * the look follows the state without any events. Out of sight, the work is skipped.
 */
namespace Marchwyn.ConquerObject;

/// <summary>Shows on the ground how near one has to come, and in whose colours it is being conquered.</summary>
public sealed class ConquerColors : Component
{
    private static readonly Color Free = Color.White.WithAlpha(0.8f);
    private static readonly Color Closed = Color.White.WithAlpha(0.22f);

    private Color flagAtFirst;

    public ConquerObject Conquered { get; set; }
    public SpriteRenderer Ring { get; set; }
    public SpriteRenderer? Flag { get; set; }

    /// <summary>Of the ring while somebody conquers.</summary>
    public float DegreesPerSecond { get; set; } = 24;

    protected override void Created() => flagAtFirst = Flag?.Color ?? Color.White;

    protected override void Frame()
    {
        if (!Ring.IsSeen)
            return;
        // No controller, no such army or an open object all give null, which stands for the
        // neutral colours below.
        var army =
            Conquered.ConquerState == ConquerState.Open
                ? null
                : SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(Conquered.GetCurrentOwnerId());
        Color? color = army is null ? null : ArmyColors.OnRing(army.GroupColor, army.IsMine());
        if (Flag is { } flag)
            flag.Color = color ?? flagAtFirst;
        // Only a running conquest colours and turns the ring. In the cooldown it is faint and
        // keeps its last angle, while the flag still shows the owner.
        if (Conquered.ConquerState != ConquerState.Conquering)
        {
            Ring.Color = Conquered.ConquerState == ConquerState.Open ? Free : Closed;
            return;
        }
        Ring.Color = color ?? Free;
        Ring.Object.LocalAngles = new Vector3(90, Time.Now * DegreesPerSecond % 360, 0);
    }
}
