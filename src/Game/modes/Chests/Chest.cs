namespace Marchwyn.Modes;

public sealed class Chest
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
