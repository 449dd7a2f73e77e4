/*
 * Stages the opening battle and then hands the arena to the player. CreateIntroBots sets up four
 * frozen armies, and ShowIntroGround waits for the pictures they need. When the match countdown
 * ends in the IntroMatch step, StartIntro places the camera and starts StartIntroSequenze, which
 * moves the armies by timed cues, shows the logo and clears the field. BringInPlayer follows,
 * creates the player's army and asks for the first dialog. The scenes are tied together by fixed
 * waits, so a changed speed, position or delay shifts the cues after it.
 */
namespace Marchwyn.Tutorial;

using static Marchwyn.ActiveSkills.ActiveSkills;
using HeroIds = Hero.HeroIds;

/// <summary>The scripted battle of four heroes that opens the game.</summary>
public sealed partial class TutorialController
{
    private const float PollSeconds = 0.1f;
    /// <summary>
    /// Must match the number of armies that CreateIntroBots creates: StartIntroSequenze does not
    /// begin before that many are listed.
    /// </summary>
    private const int IntroArmyCount = 4;
    private const string TitlesTemplate = "IntroTitles";

    /// <summary>The longest wait for the pictures, which are baked only on the very first start.</summary>
    private const float PictureSeconds = 8;

    /// <summary>
    /// Sprite names, not hero ids: ShowIntroGround prepares the first idle picture of each. The
    /// dragon is included because it appears in the battle.
    /// </summary>
    private static readonly string[] IntroHeroes = ["mjoelnar", "nurgrim", "dragon", "teleporter", "terrorGoat"];

    /// <summary>
    /// The centre of the choreography: the armies gather here, and the later camera views and
    /// Freya's landing are set relative to it.
    /// </summary>
    private static readonly Vector3 MeetingPoint = new(30, 0, 10);

    /// <summary>The first picture: close to Mjolnar's army, from where the view slowly widens.</summary>
    private static readonly Vector3 OpeningPoint = new(11, 0, -7);
    private const float OpeningSize = 22;

    /// <summary>
    /// Turns the camera to the arena, and keeps the loading screen until its ground and all who enter it are drawn.
    /// </summary>
    public IEnumerator<Wait> ShowIntroGround()
    {
        ViewIntro();
        var ground = Scenes.Find<GroundRenderer>();
        var soldiers = BoidSpritePool.Instance.OrNull()?.Soldiers ?? [];
        // Put into a list once, so that each poll checks the same poses without collecting them
        // again. Without a sprite pool only the names in IntroHeroes are prepared.
        var units = IntroHeroes.Concat(soldiers).SelectMany(static unit => FirstPose(unit)).ToList();
        float start = Time.Now;
        // Waits once before the first check. TrueForAll stops at the first pose that is not ready,
        // so later poses get their turn in later polls. A missing ground counts as ready, and
        // after 8 seconds the intro goes on regardless.
        do yield return Wait.Seconds(PollSeconds);
        while (
            (!units.TrueForAll(static pose => pose.Prepare(World.Current)) || (ground.Exists() && ground.IsBaking))
            && Time.Now - start < PictureSeconds
        );

        static IEnumerable<Sprite> FirstPose(string unit) => World.Current.Sprites.Frames(unit, "idle").Take(1);
    }

    public IEnumerator<Wait> CreateIntroBots()
    {
        yield return Wait.Until(static () => UnitCreator.Instance.Exists() && BoidPool.Instance.Exists(), PollSeconds);
        EnterArena();
        var sizes = Balancing.Instance.MaxCollectableBoids;
        // Freya leads more soldiers than any player can
        Balancing.Instance.MaxBoidAmount = Math.Max(Balancing.Instance.MaxBoidAmount, sizes[9]);

        // Called before and after the creation, so that the new armies are held too. They stand
        // still until StartIntroSequenze releases them.
        SwarmsController.Instance.FrezzeSwarms(true);
        Create(HeroIds.Vikings_Mjoelnar, new(-10, 0, -30), sizes[2]);
        Create(HeroIds.Vikings_Nurgrim, new(-65, 0, -90), sizes[2], (int)Dragon_Tier3, (int)RangeAttack_Tier2);
        Create(HeroIds.Vikings_Teleporter, new(0, 0, 300), sizes[9]);
        Create(HeroIds.Vikings_TerrorGoat, new(100, 0, -10), sizes[0], (int)Speed_Tier1, (int)Shield_Tier1);
        SwarmsController.Instance.FrezzeSwarms(true);

        static void Create(HeroIds hero, Vector3 position, int soldiers, int card1 = NoCard, int card2 = NoCard) =>
            UnitCreator.Instance.CreateBots(1, position, soldiers, (int)hero, card1, card2, hasAIEnabled: false);
    }

    /// <summary>Plays the battle and the logo, and ends with the player's army. A missing army is left out.</summary>
    public IEnumerator<Wait> StartIntroSequenze()
    {
        // The list is fetched once and only its Count is polled, so the loop ends only if this
        // same list grows as armies join.
        var armies = SwarmsController.Instance.GetAllSwarmGroups();
        while (armies.Count < IntroArmyCount)
            yield return Wait.Seconds(PollSeconds);
        SwarmsController.Instance.FrezzeSwarms(false);
        // With the AI off, the armies follow the script's orders instead of choosing their own
        // targets.
        armies.ForEach(static army => army.AiVision.OrNull()?.DisableAi());
        yield return Wait.EndOfFrame;

        // Each lookup may give null. Later cues go through IfAlive, because an army can also die
        // between two of them.
        var nurgrim = GetEnemySwarmGroupWithHeroId(HeroIds.Vikings_Nurgrim);
        var mjolnar = GetEnemySwarmGroupWithHeroId(HeroIds.Vikings_Mjoelnar);
        var freya = GetEnemySwarmGroupWithHeroId(HeroIds.Vikings_Teleporter);
        var beastMaster = GetEnemySwarmGroupWithHeroId(HeroIds.Vikings_TerrorGoat);
        var camera = CameraController.Instance;
        // each must be on his mark at the next cue
        nurgrim?.SwarmSpeed = 2.4f;
        mjolnar?.SwarmSpeed = 1.8f;
        freya?.SwarmSpeed = 1.45f;
        beastMaster?.SwarmSpeed = 3;
        yield return Wait.EndOfFrame;
        // From here the cues add up to 12.5 seconds until the logo appears.
        Templates.Create(TitlesTemplate);

        // Nurgrim hunts Mjolnar with his dragon
        IfAlive(nurgrim)?.MoveToPoint(new Vector3(120, 0, 100));
        IfAlive(mjolnar)?.MoveToSwarmCenter(MeetingPoint);
        yield return Wait.Seconds(2);
        Play(SoundId.HeroMjolnarSelect);
        yield return Wait.Seconds(1);
        camera.ViewStaticArea(MeetingPoint, 35);
        // The camera's pace rises in steps: 0.05 from StartIntro, 0.2 here for the duel, and 1
        // when Freya lands.
        camera.Pace = 0.2f;
        IfAlive(nurgrim)?.GetActiveSkill(ActiveSkillType.Dragon)?.UseSkill(null);
        IfAlive(nurgrim)?.MoveToSwarmCenter(MeetingPoint);
        yield return Wait.Seconds(1.5f);
        camera.ViewStaticArea(MeetingPoint + new Vector3(0, 0, 5), 35);
        yield return Wait.Seconds(1);
        Play(SoundId.HeroNurgrimTap01);
        yield return Wait.Seconds(0.5f);

        // Freya's host lands on the winner, and the camera makes room for it
        camera.Pace = 1;
        // With the meeting point at (30, 0, 10), she lands at (30, 0, 55) and then walks down into
        // the fight.
        IfAlive(freya)?.GetActiveHeroSkill()?.UseSkill(MeetingPoint + new Vector3(0, 0, 45));
        yield return Wait.Seconds(0.5f);
        Play(SoundId.VikingLoss02);
        yield return Wait.Seconds(1.5f);
        Play(SoundId.HeroTeleporterTap03);
        IfAlive(freya)?.MoveToSwarmCenter(MeetingPoint);
        yield return Wait.Seconds(0.5f);

        // and the smallest army has the last word
        IfAlive(beastMaster)?.MoveToPoint(new Vector3(-100, 0, -10));
        Play(SoundId.HeroTerrorGoatTap03);
        yield return Wait.Seconds(1);
        Play(SoundId.HeroTerrorGoatSelect);
        yield return Wait.Seconds(1);
        // The army is checked once and held in a variable, so its centre is read from the same
        // living army that drops the bomb.
        if (IfAlive(beastMaster) is { } bomber)
            bomber.StartDropBomb(bomber.GetGroupCenter());
        Play(SoundId.BombDrop);
        camera.ViewStaticArea(MeetingPoint, 25);
        yield return Wait.Seconds(2);

        LogoAnimationCanvas.Instance.ShowTutorialLogo();
        yield return Wait.Seconds(1.5f);
        // Leaves IntroMatch first, since a countdown that ends in that step would start the intro
        // again.
        CurrentTutorialStep = TutorialSteps.AfterIntro;
        KillBots();
        yield return Wait.Seconds(2);
        // with other tuning values nobody may have stepped on it, and the player would
        if (Scenes.Find<BombImpactZone>() is { } bomb)
            Multiplayer.Destroy(bomb.Object);
        StartArenaRoutine(BringInPlayer());
    }

    public void CreatePlayer()
    {
        // An army that already exists is respawned, not created a second time. Without an army or
        // a unit creator nothing happens, and BringInPlayer keeps waiting.
        if (OwnArmy.Exists())
            OwnArmy.Respawn(isBot: false, forceRespawn: false);
        else if (UnitCreator.Instance.Exists())
            UnitCreator.Instance.StartCreatePlayer(true);
    }

    private static SwarmGroupController? IfAlive(SwarmGroupController? army) =>
        army.Exists() && army.IsAlive() ? army : null;

    private static void Play(SoundId sound) => AudioLocator.GetAudio().PlaySound(sound, 1);

    private static void ViewIntro() => CameraController.Instance.ViewStaticArea(new Vector3(-25, 0, -20), 50);

    private void StartIntro()
    {
        // The wide view of size 50 is set as the goal before CutTo jumps to the close one of size
        // 22, so the camera drifts outwards from there at the slow pace.
        ViewIntro();
        CameraController.Instance.CutTo(OpeningPoint, OpeningSize);
        CameraController.Instance.Pace = 0.05f;
        AnalyticsController.Instance.LogAnalyticsEvent("tutorialIntroStarted");
        StartArenaRoutine(StartIntroSequenze());
        LogoAnimationCanvas.Instance.GoToIdle();
    }

    private IEnumerator<Wait> BringInPlayer()
    {
        CreatePlayer();
        CurrentTutorialStep = TutorialSteps.FirstFights;
        // Keeps the army one soldier short of the second size until the name is given;
        // HandleOnFeedbackScreenClosed then raises the limit.
        Balancing.Instance.MaxBoidAmount = Balancing.Instance.MaxCollectableBoids[1] - 1;
        // The army stays frozen through the first dialogs, until StartTask hands it over with the
        // mission to collect soldiers.
        FreezeArmies();
        yield return Wait.Seconds(1);
        while (!OwnArmy.Exists())
            yield return Wait.NextFrame;
        CameraController.Instance.FollowSwarm(OwnArmy, true);
        // Not waited for: the milestone is reported and the soldiers are spawned while the
        // dialog's two seconds run.
        StartArenaRoutine(ShowDialog(TutorialDialogs.AskName, 2, Enums.ZurazDialogCharacter.SoldierHappy));
        TrackTutorialStepStarted(1, "setName");
        SwarmSpawnController.Instance.SpawnTutorialBoids();
    }
}
