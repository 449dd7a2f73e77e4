namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;

/// <summary>
/// Starts the game, enters a real offline match and keeps all its armies fighting around the player: the busiest
/// screen that a match can have.
/// </summary>
public sealed class BattleScene : Component
{
    private const float SecondsBetweenOrders = 0.5f;
    private const float GatheringSeconds = 5;
    private const float SkillChance = 0.1f;
    private const int PlayerLevel = 20;

    /// <summary>The scene runs, and its armies have not met yet.</summary>
    public static bool IsPreparing { get; private set; }

    /// <summary>The size to which each army is refilled, the player's first.</summary>
    public List<int> Soldiers { get; set; } = [];

    /// <summary>The ids of the cards that are dealt to the bots, two each.</summary>
    public List<int> Cards { get; set; } = [];

    /// <summary>The league stage, which selects the island.</summary>
    public int Stage { get; set; }

    /// <summary>The ground point around which the armies fight.</summary>
    public Vector2 Center { get; set; }

    protected override void Started()
    {
        IsPreparing = true;
        Scenes.MakePersistent(Object);
        StartRoutine(Run());
    }

    private IEnumerator<Wait> Run()
    {
        yield return StartRoutine(OfflineRoom.StartGame());
        // not through the level's property, which would open the popup for a new level
        Preferences.Set(nameof(Level.PlayerLevel), PlayerLevel);
        var nation = Player.Instance.CurrentNation;
        nation.GetHeroByID(Hero.HeroIds.Vikings_Nurgrim).SetBought();
        nation.SetCurrentHeroById(Hero.HeroIds.Vikings_Nurgrim);
        EntryScene.SetStage(Stage);
        NetworkController.Instance.StartBattle("");
        yield return Wait.Until(static () => TimeController.Instance.IsGameRunning);

        double start = Time.Now;
        while (SwarmGroupController.Instance.Exists() && Multiplayer.Client.IsInRoom)
        {
            IsPreparing = Time.Now - start < GatheringSeconds;
            Command(SwarmGroupController.Instance, 0);
            int index = 1;
            foreach (var army in SwarmsController.Instance.GetAllSwarmGroups().ToArray())
            {
                if (army.Exists() && !army.IsMine())
                    Command(army, index++);
            }
            yield return Wait.Seconds(SecondsBetweenOrders);
        }
    }

    private void Command(SwarmGroupController army, int index)
    {
        if (!army.IsAlive())
            return;
        army.SetAI(false);
        Refill(army, Soldiers[index % Soldiers.Count]);
        for (int slot = army.GetActiveSkills().Count; slot < 2 && !army.IsMine(); slot++)
            army.InitSkill(SkillCardController.Instance.GetSkillDataById(Cards[(index * 2 + slot) % Cards.Count]));

        var random = RandomNumbers.Shared;
        var target = new Vector3(Center.X + random.Range(-25f, 25f), 0, Center.Y + random.Range(-15f, 15f));
        army.MoveToPoint(target);
        foreach (var skill in army.GetActiveSkills().ToArray())
        {
            // the player's cards would wear out; the bots' are used far more often than their cooldowns allow
            if (army.IsMine() || random.Value > SkillChance)
                continue;
            skill.StopCoolDown();
            skill.UseSkill(target);
        }
    }

    private static void Refill(SwarmGroupController army, int soldiers)
    {
        var swarm = army.GetSwarms()[0];
        int missing = soldiers - army.GetGroupBoidCount();
        if (missing == 0 || swarm.BoidCount + missing <= 0)
            return;
        swarm.BoidCount += missing;
        swarm.CheckVisibleBoidCount(addBoids: true);
    }
}
