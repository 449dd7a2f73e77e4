/*
 * Gives a bot army its name and remembers whether it stands in for an offline player. Created
 * picks a name from the room and the network view, without any message between clients; ManualInit
 * then lets a name that the army already has win over it.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>A bot army's name and temperament.</summary>
public sealed class SwarmGroupAIController : Component
{
    public enum Behaviour
    {
        Aggressive,
        Average,
        Passive,
    }

    private const string TutorialOpponent = "Ottvar";

    private string botPlayer = "";
    private SwarmGroupController? swarmGroupController;

    /// <summary>The bot's name, the same on all clients.</summary>
    public string BotPlayer
    {
        get => botPlayer;
        // Stored even without an army, but only an existing one gets its object named; Created
        // therefore fetches the army first.
        set
        {
            botPlayer = value;
            if (swarmGroupController.Exists())
                swarmGroupController.SetGoPlayerName(value, IsOfflinePlayerControlledByAi);
        }
    }

    /// <summary>The bot replaces a player who has gone offline.</summary>
    public bool IsOfflinePlayerControlledByAi { get; private set; }

    [PublicAPI]
    public Behaviour SwarmBehaviour { get; set; }

    /// <summary>Sets the bot up on a client that has taken its army over; the name stays.</summary>
    public void ManualInit(SwarmGroupController army, bool isOfflinePlayer)
    {
        swarmGroupController = army;
        IsOfflinePlayerControlledByAi = isOfflinePlayer;
        // An army without a name, null or empty, receives the bot's own instead.
        if (army.GetPlayerName() is { Length: > 0 } name)
            BotPlayer = name;
        else
            army.SetPlayerName(BotPlayer);
    }

    protected override void Created()
    {
        swarmGroupController = Get<SwarmGroupController>();
        BotPlayer = ChooseName();
    }

    private string ChooseName()
    {
        bool isTraining = GameState.Instance.CurrentPlayMode == GameState.PlayMode.Training;
        // During these two dialogs the opponent has a fixed name, except in training.
        if (
            !isTraining
            && TutorialController.Instance.CurrentDialogIndex
                is TutorialDialogs.StrongEnemy
                    or TutorialDialogs.HunirTaunts
        )
            return TutorialOpponent;
        string[] names = isTraining ? BotNames.TrainingBotNicknames : BotNames.BotNicknames;
        // Widened to long before Abs, because the absolute value of int.MinValue doesn't fit an
        // int. Hash -12 and view id 3 make 15.
        long number =
            Math.Abs((long)TextHash.Of(Multiplayer.Client.Room.Name)) + Object.GetRequired<NetworkView>().ViewId;
        return names[(int)(number % names.Length)];
    }
}
