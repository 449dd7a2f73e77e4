namespace Marchwyn.Environment;

/// <summary>Places mercenary camps at fixed points. Every client creates its own, with the same network ids.</summary>
public sealed class MercenaryCampController : Component
{
    private bool hasPlacedCamps;

    public List<Vector3> SpawnPoints { get; set; } = [];
    public Template CampTemplate { get; set; }
    public bool IsActive { get; set; }

    /// <summary>The network id of the first camp; the others count up from it.</summary>
    public int FirstViewId { get; set; } = 2001;

    protected override void Enabled()
    {
        // camps outlive a deactivation, and a second set would take their ids
        if (!IsActive || hasPlacedCamps)
            return;
        hasPlacedCamps = true;
        int viewId = FirstViewId;
        foreach (var point in SpawnPoints)
        {
            var camp = CampTemplate.Create(
                point,
                Quaternion.Identity,
                Object,
                created => created.GetRequired<NetworkView>().ViewId = viewId++
            );
            BattlefieldInfo.Instance.MercenaryCamps.Add(camp.GetRequired<MercenaryCamp>());
        }
    }
}
