namespace Marchwyn.Tests.Game.Sound;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Brackwell.Sound;
using Marchwyn.Core;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Runtime;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.UI;
using Xunit;

public sealed class MatchSoundTests
{
    [Fact]
    public void Music_follows_screens_and_missions_and_the_march_follows_orders_also_in_the_second_match()
    {
        using var server = new StubHttpServer(static _ => "{}"u8.ToArray());
        using var world = new MenuWorld(server.Port);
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
            army.Move(army.GetGroupCenter() * 0.9f);
            Assert.True(march.IsPlaying);
            army.MoveToSwarmCenter(army.GetGroupCenter());
            for (int step = 0; march.IsPlaying; step++, world.Advance())
                Assert.True(step < 250, "the march does not end");

            // somebody else's goat explodes during the own army's power star
            Raise(typeof(SwarmController), nameof(SwarmController.OnPowerStarSwarm), army.GetSwarms()[0], true);
            Raise(typeof(TerrorGoatBomb), nameof(TerrorGoatBomb.OnTerrorGoatBombExplosionStarted), 2, Vector3.Zero);
            world.Advance(1);
            Assert.Equal("power_star", Heard.Music().Piece);
            Raise(typeof(SwarmController), nameof(SwarmController.OnPowerStarSwarm), army.GetSwarms()[0], false);
            world.Advance(1);
            Assert.Equal("forest_pause", Heard.Music().Piece);

            while (LiveMissionController.Instance.GetCurrentLiveMissionType() == LiveMissionType.None)
                world.Advance();
            float started = Time.Now;
            world.Advance(1);
            Assert.Equal(("forest_battle", 1f), Heard.Music());
            Assert.Equal(started, Heard.LastTime(SoundId.VikingHornHit) ?? 0, 0.1);
            // ten beats lead to it
            Assert.Equal(started - 10, Heard.LastTime(SoundId.Countdown) ?? 0, 0.1);

            GameController.Instance.CancelGame(forceCancel: true, skipWaitingTime: true);
            world.Advance(3);
            DynamicMusicController.Instance.SwitchToBattleMusic(continueCurrentAudioClip: true);
            world.Advance(3);
            Assert.Contains(Heard.Music(), new[] { ("village", 1f), ("theme", 1f) });
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
            world.Advance(2);
        }
    }

    private static void Raise(Type owner, string eventName, params object[] arguments) =>
        Wiring.Raise<AudioEventHandler>(owner, eventName, arguments);
}
