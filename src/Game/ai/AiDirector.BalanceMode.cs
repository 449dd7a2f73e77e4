namespace Marchwyn.AI;

using Marchwyn.Engine;

public sealed partial class AiDirector : Component
{
    public enum BalanceMode
    {
        Score,
        Kills,
    }
}
