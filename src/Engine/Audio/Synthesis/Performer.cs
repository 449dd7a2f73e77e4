/*
 * Plays a part onto the tape, going from notes to layers to copies to samples. Play works out when
 * and how loudly each note sounds, PlayCopies gives each copy its pitch, place and delay, and
 * PlayOne joins a tone with its shape and writes the samples. The random source is shared
 * throughout, so results depend on the order of the calls.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Renders a part's notes into a buffer.</summary>
internal sealed class Performer(Tape tape, RandomNumbers random)
{
    private const int Rate = Mixer.Rate;

    // samples between updates of pitch, filters and envelope; short enough to be inaudible
    private const int UpdateEvery = 32;

    public void Play(Part part, float secondsPerBeat)
    {
        var notes = Note.Read(part.Notes, out float beats);
        for (int time = 0; time < part.Times; time++)
        {
            foreach (var note in notes)
            {
                // With At 4, a phrase of 8 beats and 0.5 s per beat, a note on beat 2 begins at (4
                // + 8 + 2) * 0.5 = 7 s in the second pass.
                float begin =
                    (part.At + time * beats + note.Beat) * secondsPerBeat + part.Loose * random.Range(-1f, 1f);
                // Drawn once per note, so its layers keep their balance.
                float level = note.Level + part.Gain + (part.Loose > 0 ? random.Range(-1.5f, 0.5f) : 0);
                foreach (var layer in part.Layers)
                    PlayCopies(layer, part, begin, note.Beats * secondsPerBeat, note.Key, level);
            }
        }
    }

    private void PlayCopies(SoundLayer layer, Part part, float begin, float seconds, float key, float level)
    {
        float gain = MathF.Pow(10, (level + layer.Level) / 20) / MathF.Sqrt(layer.Copies);
        for (int copy = 0; copy < layer.Copies; copy++)
        {
            // even spacing plus jitter: purely random detuning would leave gaps
            float place = layer.Copies > 1 ? 2f * copy / (layer.Copies - 1) - 1 : 0;
            // The two weights add up to 1, so no copy strays further than Detune semitones.
            float apart = layer.Detune * (0.7f * place + 0.3f * random.Range(-1f, 1f));
            float hertz = 440 * MathF.Pow(2, (key + part.Transpose + layer.Tune + apart - 69) / 12);
            float side = Math.Clamp(layer.Pan + part.Side + layer.Spread * (copy % 2 == 0 ? place : -place), -1, 1);
            PlayOne(layer, begin + layer.Scatter * random.Value, seconds, hertz, gain, side);
        }
    }

    private void PlayOne(SoundLayer layer, float begin, float seconds, float hertz, float gain, float side)
    {
        var tone = Tone.Of(layer, hertz, seconds, random);
        var shape = new NoteShape(layer, seconds, hertz, random.Value);
        // Squares of the two gains add up to a constant, so a sound keeps its power wherever it
        // sits: the centre gets about 0.707 on both sides.
        float left = gain * MathF.Cos((side + 1) * MathF.PI / 4);
        float right = gain * MathF.Sin((side + 1) * MathF.PI / 4);
        float room = gain * layer.Room;
        int first = (int)(begin * Rate);
        int count = (int)((seconds + layer.Release) * Rate);
        for (int i = 0; i < count; i++)
        {
            // Move has to come first, as the tone reads Hertz right after it and Apply needs the
            // new gain step.
            if (i % UpdateEvery == 0)
                shape.Move(i / (float)Rate, UpdateEvery);
            float sample = shape.Apply(tone.Next(shape.Hertz));
            tape.Add(first + i, sample * left, sample * right, sample * room);
        }
    }
}
