namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    public void DelayedBotRespawn()
    {
    }

    public void Respawn(bool isBot, bool forceRespawn)
    {
    }

    public void RequestRespawn(Vector2 position, byte legions, byte heroId, bool isBot)
    {
    }

    public int GetInvincibleTimeForRespawn() => Balancing.Instance.TimeInInvincibleStateAtRespawn;

    public void CheckSpawnAsGoldenGoat()
    {
    }
}
