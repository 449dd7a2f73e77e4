namespace Marchwyn.Modes;

/// <summary>The numbers of the tutorial's missions, in the order of the story.</summary>
public static class TutorialMissions
{
    public const int CollectSoldiers = 2;
    public const int DefeatFirstArmy = 3;
    public const int DefeatSecondArmy = 4;
    public const int DefeatHunir = 6;

    // the game reacts to these, but the story has no such missions at present
    public const int FirstSteps = 1;
    public const int KillerKing = 7;
    public const int SkillCard = 11;
}
