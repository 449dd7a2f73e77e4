namespace Marchwyn.Network;

using System.Runtime.CompilerServices;

/// <summary>Only an army's owner creates its swarms: at most four, which share a player's start soldiers.</summary>
public sealed class SwarmCreationRule : CreationRule
{
    private const int MaxSwarms = 1 + UnitCreator.PooledSwarmCount;

    private readonly ConditionalWeakTable<SwarmGroupController, Totals> totalsByArmy = [];

    /// <summary>
    /// How many soldiers another player's new army may have. The tutorial starts with more, but offline.
    /// </summary>
    internal static int MaxStartSoldiers { get; set; } = UnitCreator.StartSoldiers;

    public override string? Check(ObjectRecord creation, RoomPlayer sender)
    {
        if (UnitValues.FromCreationData(creation.Values) is not { } values)
            return "its values cannot be read";
        if (ArmyCreationRule.CheckStartValues(values, creation.Owner) is { } refusal)
            return refusal;
        if (
            SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(values.OwnerID) is not { } army
            || army.Object.GetRequired<NetworkView>().OwnerActor != creation.Owner
        )
            return $"its owner has no army {values.OwnerID}";

        var totals = totalsByArmy.GetOrCreateValue(army);
        if (totals.Swarms == MaxSwarms)
            return "the army has all its swarms";
        if (creation.Owner != 0 && totals.Soldiers + values.BoidCount > MaxStartSoldiers)
            return "the army has all its soldiers";
        totals.Swarms++;
        totals.Soldiers += values.BoidCount;
        return null;
    }

    /// <summary>Everything that was ever created for one army, destroyed since or not.</summary>
    private sealed class Totals
    {
        public int Swarms { get; set; }
        public int Soldiers { get; set; }
    }
}
