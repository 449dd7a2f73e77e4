namespace Marchwyn.UI;

/// <summary>The screens of the game. Push notifications refer to them by name.</summary>
public enum GameScreen
{
    Loading,
    Waiting,
    MainScreen,
    Shop,
    Settings,
    Hero,
    SkillCardMenu,
    Battle,
    League,
    MatchResult,
    MatchResultLiveMission,
    Quest,
    OpenChest,
}
