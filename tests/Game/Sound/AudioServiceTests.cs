/*
 * Runs the audio service inside a GameWorld and checks the sound table with its generated
 * enumeration, the limit on repeats, the clip cache, the volume switches across a restart and the
 * change of music. A test that uses Audio or Mixer has to create a world first, because both are
 * looked up on each access and nothing is kept between tests. Time passes only through Advance, so
 * positions and play times can be compared with exact seconds.
 */
namespace Marchwyn.Tests.Game.Sound;

using Marchwyn.Brackwell.Sound;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Marchwyn.Profile;
using Xunit;
using static Marchwyn.Brackwell.Sound.AudioController.GameMusic;

public sealed class AudioServiceTests
{
    private static AudioController Audio => (AudioController)AudioLocator.GetAudio();
    private static Mixer Mixer => World.Current.Mixer;

    [Fact]
    public void The_sound_table_gives_the_enumeration_and_has_a_clip_for_every_id()
    {
        using var world = new GameWorld();
        var folder = Directory.CreateTempSubdirectory();
        string source = Path.Combine(ContentLocator.Find(), "../src/Game/Scripts/Brackwell/Sound/Table/SoundIds.cs");

        // True would mean that a row had to be renumbered, as in the next test. False says that
        // the ids of the table are already unique.
        Assert.False(WriteSoundIds.ValideUniqueSoundIds(Audio.SoundEffectGroups));
        WriteSoundIds.WriteSoundIdEnums(Audio.SoundEffectGroups, folder.FullName);

        // Fails when the table was changed and SoundIds.cs was not written anew. The comparison
        // goes by lines, so different line endings do not matter.
        Assert.Equal(File.ReadAllLines(source), File.ReadAllLines(Path.Combine(folder.FullName, "SoundIds.cs")));
        Assert.All(Enum.GetValues<SoundId>(), id => Assert.NotNull(Audio.GetAudioClip(id)));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void New_and_repeated_rows_get_the_next_numbers()
    {
        List<SoundEffect> rows = [.. new uint[] { 7, 7, 0 }.Select(id => new SoundEffect { UniqueSoundId = id })];

        Assert.True(WriteSoundIds.ValideUniqueSoundIds([new SoundEffectGroup { Sounds = rows }]));

        // The first 7 keeps its number. The highest id is 7, so 8 and 9 come next, and the row
        // with 0 gets 8 before the repeated 7 gets 9.
        Assert.Equal([7u, 9u, 8u], rows.Select(row => row.UniqueSoundId));
        Assert.Equal("HexZoomIn", WriteSoundIds.FormatEnumName("hex.zoom in"));
    }

    [Fact]
    public void A_sound_is_not_repeated_at_once_and_the_cache_drops_the_least_recent_one()
    {
        using var world = new GameWorld();
        world.Advance();
        Audio.ClearWholeAudioClipCache();
        // Button and Swoosh fill both places. Button is then played again, so Drums pushes out
        // Swoosh, and Button is the older of the two that stay.
        Audio.CacheSize = 2;

        Audio.PlaySound(SoundId.Button);
        float? first = Heard.LastTime(SoundId.Button);
        world.Advance(0.04);
        Audio.PlaySound(SoundId.Button);
        Audio.PlaySound(SoundId.Swoosh);
        Assert.Equal(first, Heard.LastTime(SoundId.Button));

        Audio.PlayDelayedSound(SoundId.Button, 0.5f);
        Audio.PlayDelayedSound(SoundId.Drums, 0.6f);
        world.Advance(1);
        // The subtraction binds tighter than ??, so a missing time gives 0, which lies outside the
        // range and fails.
        Assert.InRange(Heard.LastTime(SoundId.Button) - first ?? 0, 0.5f, 0.6f);
        Assert.Equal(SoundId.Button, Audio.GetLongestNotPlayedSoundId());
    }

    [Fact]
    public void The_switches_hold_from_the_first_sound_after_a_restart_and_a_mute_is_never_saved()
    {
        var folder = Directory.CreateTempSubdirectory();
        static float[] Volumes() => [Mixer.Get("VolumeMusic"), Mixer.Get("VolumeEffects"), Mixer.Get("VolumeUi")];
        // Both worlds use the same player folder, and the first is disposed before the second
        // starts, which makes the second a restart.
        using (new GameWorld(playerFolder: folder.FullName))
        {
            SaveController.Instance.LoadSave();
            Audio.EffectsEnabled = false;
            Audio.SetMuteState(true);
            Assert.Equal([-80, -80, -80], Volumes());
            // Saved while muted, so a mute that got into the save would show as -80 in all three
            // volumes of the second world.
            SaveController.Instance.Save();
            Audio.SetMuteState(false);
            Assert.Equal([-3, -80, -3], Volumes());
        }
        using (var world = new GameWorld(playerFolder: folder.FullName))
        {
            // Checked before LoadSave, because the theme already plays by then and must obey the
            // switch.
            Assert.Equal([-3, -80, -3], Volumes());
            world.Advance(2);
            SaveController.Instance.LoadSave();
            Assert.Equal([-3, -80, -3], Volumes());
            // the theme goes on
            Assert.Equal(2, Audio.MusicMainAudioSource.Position, 0.1);
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_new_piece_ends_the_fade_of_the_old_one_and_the_old_one_dies_away()
    {
        using var world = new GameWorld();
        var source = Audio.MusicBattleAudioSource;
        Audio.SwitchMusicClipAndPlay(SoundId.MagicForestBattleMusic, BattleTheme, 70);
        Audio.SetGameMusic(BattleTheme);
        // This fade would reach 0 after 9 seconds. The test runs 3 + 8 = 11 seconds, so the volume
        // of 1 at the end shows that the new piece has stopped it.
        Audio.BlendMusicAudioSourceVolume(BattleTheme, 0, 9);
        world.Advance(3);

        Audio.SmoothlySwitchMusicAudioClipOnSource(SoundId.MagicForestCooldownMusic, -1, 0);
        // The old piece plays on from second 3 on a temporary child object, which leaves the
        // source free to start the new one at 0.
        var old = Audio.Object.Child("TempAudioSource_BattleMusic")!.GetRequired<SoundSource>();
        Assert.Equal(("forest_battle", true), (old.Sound!.Name, old.IsPlaying));
        Assert.Equal(3, old.Position, 0.1);
        world.Advance(8);

        Assert.Equal(("forest_pause", 1f), Heard.Music());
        Assert.Null(Audio.Object.Child("TempAudioSource_BattleMusic"));
        Assert.Equal(8, source.Position, 0.1);
    }
}
