/*
 * Checks sounds from their XML notes to the mixed output, without a sound device. Sounds.Find
 * reads a sound's description, Load provides its 16-bit samples, a SoundSource plays it, and
 * Mixer.Read hands out the next stretch of the mix as floats with left and right in turn. Tests
 * that listen set HasOutput and call Read, which itself moves the sound on; the others move time
 * with Advance. ReadPeak and PowerAt turn samples into a loudness and the strength of a pitch.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Xunit;

public class SoundTests
{
    /// <summary>
    /// A beat lasts one second here, so a round is 1 s and holds exactly 440 periods of A4. With no
    /// attack or release, the level stays even and the loop joins up.
    /// </summary>
    private const string Hum =
        """<sound loudness="-18" beats="1" reverbSeconds="0.1" loops="true"><part wave="Sine" notes="A4:1" attack="0" release="0" /></sound>""";

    /// <summary>
    /// Battle lies inside Music, so both volumes act on a source in Battle. The blip has half a
    /// beat and thus lasts 0.5 s.
    /// </summary>
    private static readonly (string, string)[] Content =
    [
        (
            "sounds/mixer.xml",
            """<mixer><Music volumeName="VolumeMusic" highPassName="Thin"><Battle volumeName="VolumeBattle"/></Music></mixer>"""
        ),
        ("sounds/test/hum.xml", Hum),
        ("sounds/test/blip.xml", Hum.Replace("""loops="true" """, "").Replace("beats=\"1\"", "beats=\"0.5\"")),
        (
            "scenes/S.xml",
            """<scene><object name="o"><SoundSource sound="test/hum" group="Battle" loops="true" playsWhenEnabled="true"/></object></scene>"""
        ),
    ];

    [Fact]
    public void A_listener_hears_sources_through_their_groups_without_clicks()
    {
        using var test = new TestWorld(Content);
        var mixer = test.World.Mixer;
        mixer.HasOutput = true;
        test.World.Sounds.Find("test/hum")!.Load();
        var source = test.World.Scenes.LoadNow("S").Roots[0].Get<SoundSource>()!;

        float full = ReadPeak(mixer, out _);
        Assert.InRange(full, 0.1f, 0.5f);
        // Makes a change and compares the loudness with the full one. The first read covers the
        // moment of change and is checked for clicks; the second, a tenth of a second later, gives
        // the settled level. Changes add up from call to call until one of them takes them back.
        void Hears(float fraction, Action change)
        {
            change();
            ReadPeak(mixer, out float jump);
            Assert.Equal(fraction, ReadPeak(mixer, out _) / full, 0.02 * fraction + 0.005);
            Assert.InRange(jump, 0, 0.1f); // a sine of 440 Hz moves by less than that from sample to sample
        }

        Hears(0.5f, () => source.Volume = 0.5f);
        // Mixer values are in decibels: -20 is a factor of 0.1, and with the source's 0.5 that
        // gives 0.05. At -80 the rest is far below the tolerance of 0.005.
        Hears(0.05f, () => mixer.Set("VolumeBattle", -20));
        Hears(0, () => mixer.Set("VolumeMusic", -80));
        Hears(
            1,
            () => (source.Volume, mixer.FindGroup("Battle")!.Volume, mixer.FindGroup("Music")!.Volume) = (1, 0, 0)
        );
        Hears(0, () => source.IsMuted = true);
        Hears(1, () => source.IsMuted = false);
        // The high pass takes away the 440 Hz hum entirely at this setting and lets it through
        // again at 0.
        Hears(0, () => mixer.Set("Thin", 0.5f));
        Hears(1, () => mixer.Set("Thin", 0));
        Hears(1, () => source.Position = 0.4f);
        Hears(0, () => test.World.Pause(true));
        Hears(1, () => test.World.Pause(false));
        Hears(0, () => source.Object.IsSelfActive = false);
    }

    [Fact]
    public void A_crowded_mix_stays_below_full_scale_and_a_replaced_piece_dies_away()
    {
        using var test = new TestWorld(Content);
        var (mixer, hum) = (test.World.Mixer, test.World.Sounds.Find("test/hum")!);
        mixer.HasOutput = true;
        hum.Load();
        var source = test.World.Scenes.LoadNow("S").Roots[0].Get<SoundSource>()!;
        float alone = ReadPeak(mixer, out _);

        source.FadeOutSeconds = 0.5f;
        source.Stop();
        // The samples are unloaded while the source is still fading, and the fade must go on
        // sounding. The second read covers 0.1 to 0.2 s of the 0.5 s fade, so it is quieter than
        // before but not silent.
        hum.Unload();
        ReadPeak(mixer, out _);
        Assert.InRange(ReadPeak(mixer, out _) / alone, 0.2f, 0.99f);
        // SampleRate values are half a second of stereo. With the 0.2 s already read, that is past
        // the end of the fade.
        mixer.Read(new float[Mixer.SampleRate]);
        Assert.Equal(0, ReadPeak(mixer, out _));

        hum.Load();
        // Thirty hums start together, so their peaks coincide and a plain sum would go far beyond
        // 1. The mix has to be held at about 0.8 to 0.86 instead.
        for (int i = 0; i < 30; i++)
            source.PlayOnce(hum);
        Assert.InRange(ReadPeak(mixer, out _), 0.8f, 0.86f);
    }

    [Fact]
    public async Task A_cached_sound_is_the_same_and_a_damaged_one_is_rendered_again()
    {
        using var test = new TestWorld(Content);
        var folder = Directory.CreateTempSubdirectory();
        string file = Path.Combine(folder.FullName, "test", "hum.samples");
        await test.World.Sounds.Preload(folder.FullName);
        var hum = test.World.Sounds.Find("test/hum")!;
        // Copied, so that the comparison doesn't depend on what unloading does to the sound's own
        // array.
        short[] rendered = [.. hum.RenderedSamples!];
        byte[] cached = File.ReadAllBytes(file);

        // Three states of the cache file: intact, cut off after 20 bytes, and full length with the
        // last byte inverted. Each time the samples must come out the same and the file must end
        // up as it was first written, so a damaged one is replaced, and rendering has to give
        // identical results.
        foreach (byte[] stored in (byte[][])[cached, cached[..20], [.. cached[..^1], (byte)~cached[^1]]])
        {
            File.WriteAllBytes(file, stored);
            hum.Unload();
            hum.Load();
            Assert.Equal(rendered, hum.RenderedSamples);
            Assert.Equal(cached, File.ReadAllBytes(file));
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Mixing_makes_no_garbage()
    {
        using var test = new TestWorld(Content);
        test.World.Sounds.Find("test/hum")!.Load();
        test.World.Scenes.LoadNow("S");
        // Made before measuring, like the loaded sound and scene, so that the count covers Read
        // alone.
        var samples = new float[960];

        Assert.Equal(0, Garbage.Measure(() => test.World.Mixer.Read(samples)));
    }

    [Fact]
    public void Sounds_last_as_long_without_a_listener_and_whether_or_not_they_are_rendered()
    {
        using var test = new TestWorld(Content);
        var source = test.World.Scenes.LoadNow("S").Roots[0].Get<SoundSource>()!;
        test.Advance(1.4);
        // Nobody listens and the sound was never loaded, yet the source keeps time: 1.4 s into a
        // loop of 1 s is 0.4.
        Assert.Equal(0.4f, source.Position, 3);

        source.Sound = test.World.Sounds.Find("test/blip");
        // Giving the source another sound stops it. The position set while it is stopped is where
        // Play begins.
        Assert.False(source.IsPlaying);
        source.Loops = false;
        source.Position = 0.2f;
        source.Pitch = 0.5f;
        source.Play();
        source.PlayOnce(test.World.Sounds.Find("test/hum")!);
        // At half pitch, 0.52 s moves the position by 0.26, from 0.2 to 0.46. Another 0.12 s would
        // bring it to 0.52, past the blip's 0.5 s, so the source stops and goes back to 0. The hum
        // from PlayOnce lasts longer but doesn't count for IsPlaying.
        test.Advance(0.52);
        Assert.Equal((true, 0.46f), (source.IsPlaying, MathF.Round(source.Position, 3)));
        test.Advance(0.12);
        Assert.Equal((false, 0f), (source.IsPlaying, source.Position));
    }

    [Fact]
    public void A_missing_sound_is_told_once()
    {
        using var test = new TestWorld();
        int messages = 0;
        void Count(LogLevel level, string text) => messages++;
        // Subscribed after the world is built, so its own messages aren't counted. The event is
        // static, so the handler has to be taken off again.
        Log.Written += Count;
        Assert.Null(test.World.Sounds.Find("a/none"));
        Assert.Null(test.World.Sounds.Find("a/none"));
        Log.Written -= Count;

        Assert.Equal(1, messages);
    }

    [Theory]
    [InlineData("<part notes=\"C4 H4\" />", "bad.xml:3: \"H4\" is not a note")]
    [InlineData("<part wave=\"Saw\" colour=\"1\" />", "bad.xml:3: part has no 'colour'")]
    [InlineData("<part>\n<voice say=\"x\" /></part>", "bad.xml:4: a voice can't say 'x'")]
    [InlineData("<part patch=\"lute\" />", "bad.xml:3: there is no patch lute")]
    public void A_mistake_in_a_sound_is_reported_with_its_line(string part, string expected)
    {
        using var test = new TestWorld(("sounds/a/bad.xml", $"<sound>\n<part />\n{part}\n</sound>"));

        var exception = Assert.Throws<ContentException>(() => test.World.Sounds.Find("a/bad"));

        Assert.Contains(expected, exception.Message);
    }

    [Fact]
    public void All_of_the_games_sounds_can_be_read()
    {
        using var world = TestWorld.WithGameContent();
        Assert.NotEmpty(world.Sounds.Paths);
        Assert.All(world.Sounds.Paths, path => Assert.True(world.Sounds.Find(path)!.Seconds > 0));
    }

    [Theory]
    [InlineData("Sine")]
    [InlineData("Triangle")]
    [InlineData("Saw")]
    [InlineData("Square")]
    [InlineData("String")]
    [InlineData("Struck")]
    public void Instruments_are_in_tune_and_loops_have_no_seam(string wave)
    {
        using var test = new TestWorld(
            ("sounds/patches.xml", $"""<patches><it wave="{wave}" release="0.5" reverbSend="0.3" /></patches>"""),
            (
                "sounds/a/tune.xml",
                """<sound beats="2" loops="true"><part patch="it" notes="C3:0.5 F#4 A5 D6" /></sound>"""
            )
        );
        var sound = test.World.Sounds.Find("a/tune")!;
        sound.Load();
        short[] samples = [.. sound.RenderedSamples!];

        // the second round's beginning follows the first round, and leads back to the place a round earlier
        int round = 2 * 2 * Mixer.SampleRate;
        Assert.InRange(Math.Abs(samples[round] - samples[round - 2]), 0, 1500);
        Assert.InRange(Math.Abs(samples[^2] - samples[^(round + 2)]), 0, 1);
        float[] pitches = [130.813f, 369.994f, 880, 1174.659f];
        for (int note = 0; note < pitches.Length; note++)
        {
            // the strongest frequency is at most a twentieth of a semitone off
            int first = (int)((0.5f * note + 0.1f) * Mixer.SampleRate);
            // Tries 41 pitches from 20 cents below to 20 above the right one; a cent is a factor
            // of 2^(1/1200).
            int best = Enumerable
                .Range(-20, 41)
                .MaxBy(cents => PowerAt(samples, first, pitches[note] * MathF.Pow(2, cents / 1200f)));
            Assert.InRange(best, -5, 5);
        }
    }

    [Fact]
    public void The_end_of_a_loop_sounds_on_in_its_second_round_but_not_before_its_first()
    {
        using var test = new TestWorld(
            (
                "sounds/a/chord.xml",
                """<sound beats="2" loops="true" reverbSeconds="0.4"><part notes="-:0.5 A4:0.25 -:1 A4:0.25" release="0.3" /></sound>"""
            ),
            (
                "scenes/S.xml",
                """<scene><object name="o"><SoundSource sound="a/chord" loops="true" playsWhenEnabled="true"/></object></scene>"""
            )
        );
        var mixer = test.World.Mixer;
        mixer.HasOutput = true;
        test.World.Sounds.Find("a/chord")!.Load();
        test.World.Scenes.LoadNow("S");

        float[][] rounds = [.. Enumerable.Range(0, 3).Select(_ => new float[2 * 2 * Mixer.SampleRate])];
        // Each buffer holds exactly one round of 2 s, so equal places in the buffers are equal
        // places in the loop.
        foreach (float[] round in rounds)
            mixer.Read(round);

        // This many values are a quarter of a second of stereo, within the half-beat rest at the
        // start. The last note ends with the round, so its release and reverb reach into the next
        // round's rest but can't be there in the first.
        int silence = Mixer.SampleRate / 2;
        Assert.Equal(0, rounds[0].Take(silence).Max());
        Assert.InRange(rounds[1].Take(silence).Max(), 0.01f, 1);
        Assert.Equal(rounds[1], rounds[2]);
        // In the second half of a round the leftover of the previous one has died away, so the
        // first two rounds agree there. From the second round on, the whole round repeats exactly.
        Assert.Equal(rounds[0].Skip(2 * Mixer.SampleRate), rounds[1].Skip(2 * Mixer.SampleRate));
        Assert.InRange(Math.Abs(rounds[1][0] - rounds[0][^2]), 0, 0.02f);
    }

    /// <summary>
    /// Multiplies the left channel by a turning complex number of the given frequency and sums up;
    /// the closer the frequency is to the tone, the larger the sum. The result has no unit and
    /// serves for comparing frequencies over the same stretch.
    /// </summary>
    private static double PowerAt(short[] samples, int first, double frequency)
    {
        var sum = System.Numerics.Complex.Zero;
        const int Length = 19200;
        for (int i = 0; i < Length; i++)
        {
            // Rises from 0 to 2 in the middle and falls back towards 0, so the cut edges of the
            // stretch don't smear the peak.
            double window = 1 - Math.Cos(Math.Tau * i / Length);
            sum +=
                window
                * samples[2 * (first + i)]
                * System.Numerics.Complex.Exp(new(0, -Math.Tau * frequency * i / Mixer.SampleRate));
        }
        return sum.Magnitude;
    }

    /// <summary>The loudest sample of the next tenth of a second, and the largest jump from one to the next.</summary>
    private static float ReadPeak(Mixer mixer, out float jump)
    {
        var samples = new float[9600];
        mixer.Read(samples);
        jump = 0;
        for (int i = 2; i < samples.Length; i++)
            jump = Math.Max(jump, MathF.Abs(samples[i] - samples[i - 2]));
        return samples.Max(MathF.Abs);
    }
}
