namespace Marchwyn.UI;

/// <summary>Shows on the map of all islands how far the player has come in the league.</summary>
public sealed class UIRoadMap : Component
{
    // where the pin stands on an island: the village has a large house in its middle
    private static readonly Vector2 OnIsland = new(18, -20);
    private static readonly Vector2 OnVillage = new(4, 96);

    public SeaRoute Road { get; set; }

    /// <summary>Marks the player's island.</summary>
    public Rect Pin { get; set; }

    public void Init()
    {
        int stage = LeagueDataController.Instance.GetClampedPlayerStage();
        Road.Reached = stage;
        foreach (var stop in Road.Stops)
            if (stop.Get<MapIsland>() is { } island)
                island.IsLocked = island.Stage > stage;
        Pin.At = Road.Stops[stage].At + (stage == 0 ? OnVillage : OnIsland);
    }

    protected override void Enabled() => Init();
}
