namespace Marchwyn.UI;

/// <summary>Tells a player who is out what follows the running mission: his return, or the end of the match.</summary>
public sealed class UILiveMissionWhyOut : Component
{
    protected override void Enabled() =>
        Object.GetRequired<Text>().Term = LiveMissionController.Instance.IsLastMission
            ? "LiveMission.WhyOut.Last"
            : "LiveMission.WhyOut";
}
