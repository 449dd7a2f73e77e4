/*
 * Builds one row per entry when started, in the order of the table, and connects its button to the
 * spawner. A click passes the entry's animation name to Spawner.Perform, so the list itself holds
 * no state about what is playing.
 */
namespace Marchwyn.Playground;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI.Controls;

/// <summary>Creates a button for each soldier animation.</summary>
public sealed class AnimationList : Component
{
    /// <summary>
    /// The label is only shown; the second value is the name handed to the spawner.
    /// </summary>
    private static readonly (string Label, string Animation)[] Entries =
    [
        ("Cheer", "collect"),
        ("Fight", "attack"),
        ("Strike up", "attackUp"),
        ("Strike down", "attackDown"),
        ("Shoot", "rangeAttack"),
        ("Tap a foot", "idleTapFoot"),
        ("Punch the air", "idlePunchAir"),
        ("Show muscles", "idleShowMuscles"),
        ("Beat the chest", "idleBeatChest"),
        ("Hu-haa!", "idleShout"),
        ("Fall", "death"),
    ];

    public Template Row { get; set; }
    public WandererSpawner Spawner { get; set; }

    protected override void Started()
    {
        foreach (var (label, animation) in Entries)
        {
            var row = Row.Create(parent: Object);
            row.GetInChildren<Text>()!.Value = label; // the template has one
            // Each pass of the loop has its own animation variable, so every button keeps its own
            // name. Spawner is read at the click, not here.
            row.GetRequired<Button>().Click += () => Spawner.Perform(animation);
        }
    }
}
