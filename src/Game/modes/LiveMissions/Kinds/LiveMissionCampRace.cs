namespace Marchwyn.LiveMission;

using Marchwyn.ConquerObject;

/// <summary>A race for mercenary camps, each reported by the owner of the army that took it.</summary>
public sealed class LiveMissionCampRace : TargetMission
{
    // the room's time of the last report, by army and camp
    private readonly Dictionary<(int Army, int Camp), int> reportTimes = [];

    public override bool IsAboutCamps => true;

    public override IEnumerable<Component> GetTargets() => BattlefieldInfo.Instance.OrNull()?.GetAllCamps() ?? [];

    public override void TakeReport(int armyId, int value, in MessageInfo info)
    {
        // the master reports his own and his bots' conquests before his update of the camp
        if (info.Sender.IsLocal || info.IsFromMaster || FindCamp(value)?.IsConqueredBy(armyId) == true)
            AddConqueredMercenaryCamp(armyId, value);
        else
            DebugController.LogWarning($"A mission score is ignored: army {armyId} has not conquered {value}");
    }

    public void AddConqueredMercenaryCamp(int playerID, int campViewId)
    {
        // a camp gives nothing during its cool-down; to conquer it again takes longer than the network's delay
        int now = Multiplayer.Client.Time;
        bool isRepeated =
            reportTimes.TryGetValue((playerID, campViewId), out int last)
            && unchecked(now - last) / 1000f < Balancing.Instance.CoolDownMercenaryCamp;
        if (isRepeated || FindCamp(campViewId) is null)
        {
            DebugController.LogWarning($"A mission score is ignored: {campViewId} is no open camp");
            return;
        }
        reportTimes[(playerID, campViewId)] = now;
        Score(playerID, 1);
    }

    protected override void Subscribe() =>
        ConquerObject.OnObjectSuccessfulConquered += HandleOnObjectSuccessfulConquered;

    protected override void Unsubscribe() =>
        ConquerObject.OnObjectSuccessfulConquered -= HandleOnObjectSuccessfulConquered;

    private static MercenaryCamp? FindCamp(int viewId) => Multiplayer.Views.Find(viewId)?.Get<MercenaryCamp>();

    private void HandleOnObjectSuccessfulConquered(
        int conquererId,
        ConquerObject.Type objectType,
        Vector3 origin,
        int objectId
    )
    {
        if (objectType == ConquerObject.Type.MercenaryCamp && FindArmy(conquererId)?.IsOwner() == true)
            Controller.SendOnLiveMissionCampRaceConquerEvent(LiveMissionType, conquererId, objectId);
    }
}
