/*
 * Recolours a capture area's ring and optional flag each frame from the state and owner of its
 * ConquerObject. An open area looks neutral, a conquest shows a turning ring in the army's colour,
 * and afterwards the ring fades while the flag keeps that colour.
 */
namespace Marchwyn.ConquerObject;

/// <summary>Tints the ring of a capture area, and its flag, in the colour of the conquering army.</summary>
public sealed class ConquerAreaTint : Component
{
    private static readonly Color OpenColor = Color.White.WithAlpha(0.8f);
    private static readonly Color CoolDownColor = Color.White.WithAlpha(0.22f);

    private Color neutralFlagColor;

    public ConquerObject Target { get; set; }
    public SpriteRenderer Ring { get; set; }
    public SpriteRenderer? Flag { get; set; }

    /// <summary>The ring's rotation speed during a conquest.</summary>
    public float DegreesPerSecond { get; set; } = 24;

    /// <summary>
    /// Kept because Frame overwrites the flag's colour and needs the first one to go back to.
    /// </summary>
    protected override void Created() => neutralFlagColor = Flag?.Color ?? Color.White;

    protected override void Frame()
    {
        if (!Ring.IsInView)
            return;
        // Null when the area is open or the owner's army isn't found; both lead to the neutral
        // colours.
        var army =
            Target.ConquerState == ConquerState.Open
                ? null
                : SwarmsController.Instance.GetSwarmGroupByID(Target.GetCurrentOwnerId());
        Color? color = army is null ? null : ArmyColors.OnRing(army.GroupColor, army.IsMine());
        if (Flag is { } flag)
            flag.Color = color ?? neutralFlagColor;
        if (Target.ConquerState != ConquerState.Conquering)
        {
            Ring.Color = Target.ConquerState == ConquerState.Open ? OpenColor : CoolDownColor;
            return;
        }
        Ring.Color = color ?? OpenColor;
        // The 90 degrees lay the ring flat. At 24 degrees per second, 20 seconds give 480 % 360 =
        // 120 degrees.
        Ring.Object.LocalAngles = new Vector3(90, Time.Cyclic * DegreesPerSecond % 360, 0);
    }
}
