namespace Marchwyn.AI;

/// <summary>Whether the match clock runs.</summary>
public sealed class IsGameRunning : BotCondition
{
    protected override bool IsMet() => TimeController.Instance.IsGameRunning;
}

public sealed class IsInTutorial : BotCondition
{
    protected override bool IsMet() => TutorialController.Instance.IsInTutorialMatch;
}

/// <summary>Whether the live mission of this type is running; between two missions the type is None.</summary>
public sealed class IsLiveMission : BotCondition
{
    public LiveMissionType LiveMissionType { get; set; }

    protected override bool IsMet() => LiveMissionController.Instance.GetCurrentLiveMissionType() == LiveMissionType;
}

/// <summary>Whether a live mission is running and has no more than this share of its time left.</summary>
public sealed class IsMissionEnding : BotCondition
{
    public float ShareLeft { get; set; }

    protected override bool IsMet() =>
        LiveMissionController.Instance is { IsMissionRunning: true } missions
        && missions.GetTimeLeftInMission().TotalSeconds
            <= ShareLeft * missions.GetCurrentLiveMissionData().DurationInSeconds;
}

public sealed class IsGoldenGoat : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) => army.IsGoldenGoat;
}

/// <summary>Whether the army stands and waits for its terror goat.</summary>
public sealed class IsTerrorGoatOut : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) => army.IsTerrorGoatOut;
}

/// <summary>Whether the bot has an active swarm.</summary>
public sealed class IsBotAlive : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) => army.IsAlive();
}
