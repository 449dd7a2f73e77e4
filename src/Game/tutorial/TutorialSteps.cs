namespace Marchwyn.Tutorial;

/// <summary>Values of <see cref="TutorialController.CurrentTutorialStep"/> that other systems compare with.</summary>
public static class TutorialSteps
{
    /// <summary>From this step on matches are ordinary ones, with bots, HUD buttons and kill banners.</summary>
    public const int FirstRegularMatch = 6;

    /// <summary>The first step after the scripted tutorial; its match explains the missions.</summary>
    public const int MissionTutorial = 8;

    public const int LeagueTutorial = 9;
    public const int Finished = 10;
}
