namespace Marchwyn.AI;

using Marchwyn.Engine.Objects;

public sealed class AiDirector : Component
{
    public enum BalanceMode
    {
        Score,
        Kills,
    }
}
