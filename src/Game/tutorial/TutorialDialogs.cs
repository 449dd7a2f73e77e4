namespace Marchwyn.Tutorial;

/// <summary>The indexes of the tutorial's dialogs, in the order of the story. An index also names the text.</summary>
public static class TutorialDialogs
{
    // the first fights
    public const int AskName = 1;
    public const int CollectSoldiers = 2;
    public const int FirstEnemy = 3;
    public const int DefeatFirstEnemy = 4;
    public const int SecondEnemy = 5;
    public const int DefeatSecondEnemy = 510;
    public const int StrongEnemy = 511;
    public const int HunirTaunts = 512;
    public const int HoldLeftButton = 6;
    public const int ChooseDragon = 61;
    public const int DragonHit = 71;
    public const int HoldRightButton = 72;
    public const int StrikeWithSword = 710;
    public const int DefeatHunir = 73;
    public const int Victory = 74;

    // the menus
    public const int OpenChest = 3000;
    public const int TurnQuestCard = 3001;
    public const int OpenQuests = 3002;
    public const int CollectQuestReward = 3003;
    public const int StartUpgradeQuest = 3004;
    public const int UpgradeCard = 302;
    public const int SkipUpgrade = 303;
    public const int FirstBattle = 31;

    // the first live mission
    public const int MatchBegins = 351;
    public const int MatchIsReal = 3511;
    public const int WhatMissionsAre = 352;
    public const int MissionBar = 353;
    public const int StartMission = 355;
    public const int MissionWon = 356;
    public const int MissionLost = 357;
    public const int MissionReward = 358;
    public const int MissionPause = 3591;
    public const int MatchGoesOn = 3592;

    // the heroes
    public const int HeroesUnlocked = 40;
    public const int HeroesExplained = 41;
    public const int ChooseHero = 42;
    public const int SummonHero = 44;

    // the league
    public const int LeagueBegins = 50;
    public const int IslandTour = 51;
    public const int OpenLeague = 52;
    public const int LeagueRanking = 53;
    public const int LeagueGoal = 54;

    // the game reacts to these, but the story has no such dialogs at present
    public const int Ambush = 7;
    public const int FirstSkill = 9;
    public const int FirstSkillUsed = 10;
    public const int TreasureAppears = 24;
    public const int ArenaEnds = 25;
}
