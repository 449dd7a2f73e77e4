namespace Marchwyn.AI;

/// <summary>Whether the match clock runs.</summary>
public sealed class IsGameRunning : BotCondition
{
    protected override bool Holds() => TimeController.Instance.IsGameRunning;
}

public sealed class IsInTutorial : BotCondition
{
    protected override bool Holds() =>
        TutorialController.Instance.OrNull() is { } tutorial
        && (tutorial.IsInTutorial || tutorial.IsMissionTutorialActive());
}

/// <summary>Which live mission runs; none runs between two of them.</summary>
public sealed class IsLiveMission : BotCondition
{
    public LiveMissionType LiveMissionType { get; set; }

    protected override bool Holds() =>
        LiveMissionController.Instance.OrNull()?.GetCurrentLiveMissionType() == LiveMissionType;
}

public sealed class IsGoldenGoat : ArmyCondition
{
    protected override bool Holds(SwarmGroupController army) => army.IsGoldenGoat;
}

/// <summary>Whether the bot has a swarm on the island.</summary>
public sealed class IsBotAlive : ArmyCondition
{
    protected override bool Holds(SwarmGroupController army) => army.IsAlive();
}
