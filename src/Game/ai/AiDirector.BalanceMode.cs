/*
 * Names the two measures of a side's lead: score or kills.
 */
namespace Marchwyn.AI;

using Marchwyn.Engine;

public sealed class AiDirector : Component
{
    public enum BalanceMode
    {
        Score,
        Kills,
    }
}
