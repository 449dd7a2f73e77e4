/*
 * Follows music, marches and effects through matches. One test plays two matches from the menu
 * against a stub server, and the others set up a single situation in a TestArena. The march is
 * read from the SoundSource on the army's object, the rest through Heard. Some game events are
 * raised directly through Raise instead of being played out.
 */
namespace Marchwyn.Tests.Game.Sound;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Brackwell.Sound;
using Marchwyn.Core;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Runtime;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.UI;
using Xunit;

public sealed class MatchSoundTests
{
    [Fact]
    public void Music_follows_screens_and_missions_and_the_march_follows_orders_also_in_the_second_match()
    {
        // Declared before the world, which needs its port, and therefore disposed after it.
        using var server = new StubHttpServer(static _ => "{}"u8.ToArray());
        using var world = new MenuWorld(server.Port);
        // The second round runs in the same world, so state left over from the first match would
        // fail it.
        for (int match = 0; match < 2; match++)
        {
            Assert.Equal(("theme", 1f), Heard.Music());
            NetworkController.Instance.StartBattle("");
            world.Until(GameScreen.Battle);
            world.Advance(1.5);
            Assert.Equal(("forest_pause", 1f), Heard.Music());

            var army = SwarmGroupController.Instance;
            var march = army.Object.GetRequired<SoundSource>();
            Assert.False(march.IsPlaying);
            // Nine tenths of the centre is a point a little nearer to the origin, enough to set
            // the army marching.
            army.Move(army.GetGroupCenter() * 0.9f);
            Assert.True(march.IsPlaying);
            army.MoveToSwarmCenter(army.GetGroupCenter());
            // The limit turns a march that never ends into a failure instead of an endless loop.
            for (int step = 0; march.IsPlaying; step++, world.Advance())
                Assert.True(step < 250, "the march does not end");

            // somebody else's goat explodes during the own army's power star
            Raise(typeof(SwarmController), nameof(SwarmController.OnPowerStarSwarm), army.GetSwarms()[0], true);
            // The explosion must not displace the music of the star, which plays until the star
            // itself ends.
            Raise(typeof(TerrorGoatBomb), nameof(TerrorGoatBomb.OnTerrorGoatBombExplosionStarted), 2, Vector3.Zero);
            world.Advance(1);
            Assert.Equal("power_star", Heard.Music().Piece);
            Raise(typeof(SwarmController), nameof(SwarmController.OnPowerStarSwarm), army.GetSwarms()[0], false);
            world.Advance(1);
            Assert.Equal("forest_pause", Heard.Music().Piece);

            while (LiveMissionController.Instance.GetCurrentLiveMissionType() == LiveMissionType.None)
                world.Advance();
            // The loop above stops in the step in which the mission begins, so this is its start.
            // The horn is expected at that moment.
            float started = Time.Now;
            world.Advance(1);
            Assert.Equal(("forest_battle", 1f), Heard.Music());
            Assert.Equal(started, Heard.LastTime(SoundId.VikingHornHit) ?? 0, 0.1);
            // ten beats lead to it
            Assert.Equal(started - 10, Heard.LastTime(SoundId.Countdown) ?? 0, 0.1);

            GameController.Instance.CancelGame(forceCancel: true, skipWaitingTime: true);
            world.Advance(3);
            // A request for battle music that comes after the match must not bring it back; only
            // the menu pieces are accepted below.
            DynamicMusicController.Instance.SwitchToBattleMusic(continueCurrentAudioClip: true);
            world.Advance(3);
            Assert.Contains(Heard.Music(), new[] { ("village", 1f), ("theme", 1f) });
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
            world.Advance(2);
        }
    }

    [Theory]
    [InlineData("the shore")]
    [InlineData("its gathering point")]
    [InlineData("a teleport")]
    [InlineData("a mission that clears the field")]
    public void The_march_of_an_army_ends_with(string end)
    {
        using var arena = new TestArena();
        var army = TestArena.SpawnPlayerArmy(40, new Vector2(100, 0), new Vector2(100, 20));
        // Only the teleport needs this hero, but all cases share the setup.
        ScriptedArmy.ChangeHero(army, Hero.HeroIds.Vikings_Teleporter, 1);
        arena.Advance();
        var march = army.Object.GetRequired<SoundSource>();
        // The army starts at x = 100. For the shore it is sent outwards to 200 and has to stop by
        // itself; in the other cases it heads for 0 and is interrupted on the way.
        army.MoveToPoint(new Vector3(end == "the shore" ? 200 : 0, 0, 10));
        arena.Advance(1);
        Assert.True(march.IsPlaying);

        if (end == "its gathering point")
            army.MoveToSwarmCenter(army.GetGroupCenter());
        else if (end == "a teleport")
            army.UseHeroSkill(Vector3.Zero);
        else if (end != "the shore")
            army.DeactivateRespawnedSwarm();
        // The walk to the shore takes longer than an order that ends the march at once.
        arena.Advance(end == "the shore" ? 6 : 2);

        Assert.False(march.IsPlaying);
    }

    [Fact]
    public void A_beaten_player_hears_the_marches_that_he_watches()
    {
        using var arena = new TestArena();
        var own = TestArena.SpawnPlayerArmy(10, new Vector2(100, 80));
        // From the own army at (100, 80) the near one is about 22 away and the middle one about
        // 128, so only the near one is in earshot.
        var (near, middle) = (arena.SpawnBotArmy(40, new Vector2(110, 60)), arena.SpawnBotArmy(40, Vector2.Zero));
        float Hear(SwarmGroupController army) => army.Object.GetRequired<SoundSource>().Volume;
        arena.Advance(1);
        Assert.True(Hear(near) > 0 && Hear(middle) == 0);

        // The hit of 400 beats the own army of 10. The same marches must stay audible and silent
        // without it.
        own.SendHitByAttack(own.GetSwarms()[0].GetSwarmId(), near.GetGroupID(), 400, SwarmController.HitByType.Bomb);
        arena.Advance(1);

        Assert.True(Hear(near) > 0 && Hear(middle) == 0);
    }

    [Fact]
    public void A_witch_doctor_has_his_theme_once_for_all_clouds()
    {
        using var arena = new TestArena();
        var army = TestArena.SpawnPlayerArmy(10, Vector2.Zero);
        ScriptedArmy.ChangeHero(army, Hero.HeroIds.Vikings_Voodoo, 3);
        float start = Time.Now;

        army.UseHeroSkill(null);
        arena.Advance(6);

        Assert.Equal(4, TestArena.FindAll<PoisonCloudZone>().Count);
        // The time is still that of the skill's start, so none of the four clouds has started the
        // theme again.
        Assert.Equal(start, Heard.LastTime(SoundId.HeroVoodooMusic));
    }

    /// <summary>
    /// Callers name the events with nameof, so a renamed event breaks the build and not just the
    /// test run.
    /// </summary>
    private static void Raise(Type owner, string eventName, params object[] arguments) =>
        Wiring.Raise<AudioEventHandler>(owner, eventName, arguments);
}
