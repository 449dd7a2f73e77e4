namespace Marchwyn.Network;

using System.Runtime.CompilerServices;

/// <summary>
/// Lets armies and swarms be created over the network while its arena is loaded. A player creates one army, with his
/// actor number as its id, and the master creates the bots. An army has at most four swarms, which share a player's
/// start soldiers.
/// </summary>
public sealed class ArmyCreationRules : Component
{
    private const int MaxSwarms = 1 + UnitCreator.PooledSwarmCount;

    private readonly HashSet<RoomPlayer> playersWithArmy = [];
    private readonly ConditionalWeakTable<SwarmGroupController, Totals> totalsByArmy = [];

    // during a hand-over two masters may each fill the room
    private static int MaxBots => 2 * Multiplayer.Client.Room.MaxPlayers;

    protected override void Enabled()
    {
        Multiplayer.CreationRules[UnitCreator.ArmyTemplate] = CheckArmy;
        Multiplayer.CreationRules[UnitCreator.SwarmTemplate] = CheckSwarm;
    }

    protected override void Disabled()
    {
        Multiplayer.CreationRules.Remove(UnitCreator.ArmyTemplate);
        Multiplayer.CreationRules.Remove(UnitCreator.SwarmTemplate);
    }

    private string? CheckArmy(ObjectRecord creation, RoomPlayer sender)
    {
        if (UnitValues.FromCreationData(creation.Values) is not { } values)
            return "its values cannot be read";
        if (SwarmsController.Instance.GetSwarmGroupByID(values.OwnerID) is not null)
            return $"army {values.OwnerID} exists";
        return CheckStartValues(values, creation.Owner)
            ?? (creation.Owner == 0 ? CheckBot(values, sender) : CheckPlayerArmy(values, sender));
    }

    private static string? CheckBot(UnitValues values, RoomPlayer sender)
    {
        // any other id may be that of a player or bot who comes later, whose army would then be refused
        if (ObjectIds.AllocatorOf(values.OwnerID) != sender.Actor)
            return $"{values.OwnerID} is outside the master's id block";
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

    private string? CheckSwarm(ObjectRecord creation, RoomPlayer sender)
    {
        if (UnitValues.FromCreationData(creation.Values) is not { } values)
            return "its values cannot be read";
        if (CheckStartValues(values, creation.Owner) is { } refusal)
            return refusal;
        if (
            SwarmsController.Instance.GetSwarmGroupByID(values.OwnerID) is not { } army
            || army.Object.GetRequired<NetworkView>().OwnerActor != creation.Owner
        )
            return $"its owner has no army {values.OwnerID}";

        var totals = totalsByArmy.GetOrCreateValue(army);
        if (totals.Swarms == MaxSwarms)
            return "the army has all its swarms";
        if (creation.Owner != 0 && totals.Soldiers + values.BoidCount > UnitCreator.StartSoldiers)
            return "the army has all its soldiers";
        totals.Swarms++;
        totals.Soldiers += values.BoidCount;
        return null;
    }

    /// <summary>What holds for the creation data of armies and swarms alike.</summary>
    private static string? CheckStartValues(UnitValues values, int owner)
    {
        if (values.PlayerType != (owner == 0 ? UnitValues.BotType : UnitValues.HumanType))
            return "bots belong to the room, and only they do";
        // the tutorial starts with more, but offline
        if (owner != 0 && values.BoidCount > UnitCreator.StartSoldiers)
            return "it has too many soldiers";
        bool isPlain =
            values is { SoldierUpgrade: 0, ShieldStatesByte: 0 }
            && values.SwarmState is SwarmController.SwarmState.Normal or SwarmController.SwarmState.Spawn;
        return isPlain ? null : "nobody starts with upgrades, shields or in the middle of a skill";
    }

    /// <summary>Everything that was ever created for one army, destroyed since or not.</summary>
    private sealed class Totals
    {
        public int Swarms { get; set; }
        public int Soldiers { get; set; }
    }
}
