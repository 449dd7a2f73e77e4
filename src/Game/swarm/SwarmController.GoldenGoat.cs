namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    public void SetGoldenGoat(bool isGoldenGoat, int preGoatGroupBoidCount)
    {
    }

    public void SetSwarmToRoundFinished()
    {
    }
}
