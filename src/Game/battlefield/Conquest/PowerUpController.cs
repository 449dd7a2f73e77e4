namespace Marchwyn.ConquerObject;

/// <summary>Places shrines at random, for an arena that has none of its own.</summary>
public sealed class PowerUpController : Component
{
    public List<string> ShrineTemplates { get; set; } = [];

    /// <summary>A point is free while it has no child.</summary>
    public List<SceneObject> SpawnPoints { get; set; } = [];

    /// <summary>The master creates a shrine at a free point; nothing happens when there is none.</summary>
    [PublicAPI]
    public void SpawnShrine()
    {
        var free = SpawnPoints.FindAll(static point => point.ChildCount == 0);
        if (!Multiplayer.Client.IsMaster || free.Count == 0 || ShrineTemplates.Count == 0)
            return;
        var point = free[RandomNumbers.Shared.Range(0, free.Count)];
        string template = ShrineTemplates[RandomNumbers.Shared.Range(0, ShrineTemplates.Count)];
        Multiplayer.CreateForRoom(template, point.Position, Quaternion.Identity)?.SetParent(point);
    }

    protected override void Enabled()
    {
        foreach (string template in ShrineTemplates)
            Multiplayer.CreationRules[template] = CheckShrine;
    }

    protected override void Disabled()
    {
        foreach (string template in ShrineTemplates)
            Multiplayer.CreationRules.Remove(template);
    }

    private static string? CheckShrine(ObjectRecord creation, RoomPlayer sender) =>
        creation.Owner == 0 ? null : "only the master places shrines";
}
