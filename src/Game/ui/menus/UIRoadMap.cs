namespace Marchwyn.UI;

/// <summary>Shows the player's league stage on the island map.</summary>
public sealed class UIRoadMap : Component
{
    // the pin's offset on an island; the village has a large house in its centre
    private static readonly Vector2 IslandPinOffset = new(18, -20);
    private static readonly Vector2 VillagePinOffset = new(4, 96);

    public SeaRoute Route { get; set; }

    /// <summary>Marks the player's island.</summary>
    public Rect Pin { get; set; }

    public void Init()
    {
        int stage = LeagueDataController.Instance.GetClampedPlayerStage();
        Route.ReachedStage = stage;
        foreach (var islandRect in Route.Islands)
            if (islandRect.Get<MapIsland>() is { } island)
                island.IsLocked = island.Stage > stage;
        Pin.At = Route.Islands[stage].At + (stage == 0 ? VillagePinOffset : IslandPinOffset);
    }

    protected override void Enabled() => Init();
}
