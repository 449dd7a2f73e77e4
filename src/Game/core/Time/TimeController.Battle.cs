namespace Marchwyn.Core;

public sealed partial class TimeController
{
    private const uint UsualRoundTime = 600;

    public void StartBattleTimer()
    {
    }

    public void StopBattleTimer()
    {
    }

    public uint GetRemainingTime() => GetMaxRoundTimeInSeconds();

    public uint GetMaxRoundTimeInSeconds() => Balancing.Instance.Exists() ? Balancing.Instance.RoundTimeInSeconds : UsualRoundTime;
}
