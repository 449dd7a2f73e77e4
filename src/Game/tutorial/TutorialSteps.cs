namespace Marchwyn.Tutorial;

/// <summary>The values of <see cref="TutorialController.CurrentTutorialStep"/>. Profiles store them.</summary>
public static class TutorialSteps
{
    /// <summary>The scripted match against four hero armies.</summary>
    public const int IntroMatch = 0;

    /// <summary>The intro is over, and the player's own army is not created yet.</summary>
    public const int AfterIntro = 1;

    /// <summary>The first fights in the tutorial's arena.</summary>
    public const int FirstFights = 2;

    // in the menus
    public const int ChestTutorial = 3;
    public const int QuestTutorial = 4;
    public const int SkillCardTutorial = 5;

    // Nothing sets these two; they are thresholds. From the first on matches have bots, HUD buttons and kill banners,
    // from the second on the menus show their top bar.
    public const int FirstRegularMatch = 6;
    public const int TopBarShown = 7;

    /// <summary>The first step after the scripted tutorial; its match explains the missions.</summary>
    public const int MissionTutorial = 8;

    public const int LeagueTutorial = 9;
    public const int Finished = 10;
}
