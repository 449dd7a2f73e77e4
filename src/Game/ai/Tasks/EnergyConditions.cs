namespace Marchwyn.AI;

// Armies have no energy, so every action is affordable.

public sealed class HasEnoughEnergyAfterAction : BotCondition
{
    protected override bool IsMet() => true;
}

public sealed class IsEnergyAboveValue : BotCondition
{
    protected override bool IsMet() => true;
}

public sealed class IsLowEnergy : BotCondition
{
    protected override bool IsMet() => false;
}
