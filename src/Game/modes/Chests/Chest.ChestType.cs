/*
 * Names the kinds of chest; None, the default, fails a chest's validation.
 */
namespace Marchwyn.Modes;

public sealed partial class Chest
{
    public enum ChestType
    {
        None,
        Wood,
        Bronze,
        Silver,
        Gold,
        Epic,
        Tutorial,
        Legendary,
    }
}
