namespace Marchwyn.Network;

/// <summary>
/// A player creates one army per level, with his actor number as its id; only the master creates bots.
/// </summary>
public sealed class ArmyCreationRule : CreationRule
{
    private readonly HashSet<RoomPlayer> playersWithArmy = [];

    // during a hand-over two masters may each fill the room
    private static int MaxBots => 2 * Multiplayer.Client.Room.MaxPlayers;

    public override string? Check(ObjectRecord creation, RoomPlayer sender)
    {
        if (UnitValues.FromCreationData(creation.Values) is not { } values)
            return "its values cannot be read";
        // a master can order a level that is no arena, or none
        if (!SwarmsController.Instance.Exists())
            return "there is no arena";
        if (SwarmsController.Instance.GetSwarmGroupByID(values.OwnerID) is not null)
            return $"army {values.OwnerID} exists";
        return CheckStartValues(values, creation.Owner)
            ?? (creation.Owner == 0 ? CheckBot(values) : CheckPlayerArmy(values, sender));
    }

    /// <summary>What holds for the creation data of armies and swarms alike.</summary>
    internal static string? CheckStartValues(UnitValues values, int owner)
    {
        if (values.PlayerType != (owner == 0 ? UnitValues.BotType : UnitValues.HumanType))
            return "bots belong to the room, and only they do";
        if (owner != 0 && values.BoidCount > SwarmCreationRule.MaxStartSoldiers)
            return "it has too many soldiers";
        bool isPlain =
            values is { SoldierUpgrade: 0, ShieldStatesByte: 0 }
            && values.SwarmState is SwarmController.SwarmState.Normal or SwarmController.SwarmState.Spawn;
        return isPlain ? null : "nobody starts with upgrades, shields or in the middle of a skill";
    }

    private static string? CheckBot(UnitValues values)
    {
        if (values.OwnerID < 1 || Multiplayer.Client.Room.Find(values.OwnerID) is not null)
            return $"{values.OwnerID} is no id for a bot";
        int bots = SwarmsController.Instance.GetAllSwarmGroups().Count(static army => !army.IsPlayerGroup());
        return bots < MaxBots ? null : "there are too many bots";
    }

    private string? CheckPlayerArmy(UnitValues values, RoomPlayer sender)
    {
        if (values.OwnerID != sender.Actor)
            return $"{values.OwnerID} is not the player's actor number";
        // an army that has died respawns; a new one would escape a lost fight and start protected
        return playersWithArmy.Add(sender) ? null : "the player has had an army";
    }
}
