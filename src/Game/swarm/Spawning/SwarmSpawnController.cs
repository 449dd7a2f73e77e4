namespace Marchwyn.SwarmLogic;

/// <summary>Fills a match with bots, one by one.</summary>
public sealed partial class SwarmSpawnController : Component
{
    public delegate void OnBotKickedForHumanPlayerHandler(int playerId);

    public static event OnBotKickedForHumanPlayerHandler? OnBotKickedForHumanPlayer;

    public static SwarmSpawnController Instance { get; private set; }

    public bool SpawnBots { get; set; }

    /// <summary>Makes room for a player; -1: any bot goes.</summary>
    public void CheckToKickBotForHumanPlayer(int groupId)
    {
    }

    public int GetNumberOfBots() => 0;

    public void SpawnTutorialBoids()
    {
    }

    protected override void Created() => Instance = this;
}
