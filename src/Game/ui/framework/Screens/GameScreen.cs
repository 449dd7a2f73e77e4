namespace Marchwyn.UI;

/// <summary>The screens outside the battle. Push messages name them.</summary>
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
