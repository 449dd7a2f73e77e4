namespace Marchwyn.SwarmLogic;

/// <summary>Maps an army's colour (pure white, red or green) to softer shades for boids, rings and labels.</summary>
public static class ArmyColors
{
    private static readonly Color Own = Color.Hex("#3fa2f0");
    private static readonly Color StrongerUnits = Color.Hex("#ff8b7d");
    private static readonly Color WeakerUnits = Color.Hex("#8affbc");
    private static readonly Color StrongerRing = Color.Hex("#f0483e");
    private static readonly Color WeakerRing = Color.Hex("#35c962");
    private static readonly Color StrongerLabel = Color.Hex("#f2545e");
    private static readonly Color WeakerLabel = Color.Hex("#5cc64a");

    public static Color OnUnits(Color army) => Pick(army, StrongerUnits, WeakerUnits);

    /// <summary>The local player's ring is blue, that of an equal enemy white.</summary>
    public static Color OnRing(Color army, bool isOwn) => isOwn ? Own : Pick(army, StrongerRing, WeakerRing);

    public static Color OnLabel(Color army, bool isOwn) => isOwn ? Own : Pick(army, StrongerLabel, WeakerLabel);

    private static Color Pick(Color army, Color stronger, Color weaker) =>
        army == Color.Red ? stronger
        : army == Color.Green ? weaker
        : army;
}
