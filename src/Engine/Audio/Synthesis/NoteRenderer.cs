/*
 * Turns a score part into samples through three nested steps. Render places each note in time and
 * passes it to RenderUnison for each layer, which splits it into detuned, panned copies.
 * RenderNote then runs one generator and one envelope per copy and adds the result to the buffer.
 * All steps draw from the same random numbers, so adding, removing or reordering a draw changes
 * everything rendered after it.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Renders a part's notes into a buffer.</summary>
internal sealed class NoteRenderer(RenderBuffer buffer, RandomNumbers random)
{
    private const int Rate = Mixer.SampleRate;

    // samples between updates of pitch, filters and envelope; short enough to be inaudible
    private const int ControlInterval = 32;

    public void Render(ScorePart part, float secondsPerBeat)
    {
        var notes = Note.Parse(part.Notes, out float beats);
        for (int repeat = 0; repeat < part.Times; repeat++)
        {
            foreach (var note in notes)
            {
                // Jitter could move a note at the very beginning to before zero, hence the lower
                // limit.
                float start = Math.Max(
                    0,
                    (part.At + repeat * beats + note.Beat) * secondsPerBeat + part.TimingJitter * random.Range(-1f, 1f)
                );
                float level = note.Level + part.Gain + (part.TimingJitter > 0 ? random.Range(-1.5f, 0.5f) : 0);
                foreach (var layer in part.Layers)
                    RenderUnison(layer, part, start, note.Beats * secondsPerBeat, note.Key, level);
            }
        }
    }

    private void RenderUnison(SoundLayer layer, ScorePart part, float start, float seconds, float key, float level)
    {
        // Detuned copies add up by power rather than amplitude, so dividing by the root keeps the
        // loudness steady: four copies play at half gain each.
        float gain = MathF.Pow(10, (level + layer.Level) / 20) / MathF.Sqrt(layer.Copies);
        for (int copy = 0; copy < layer.Copies; copy++)
        {
            // even spacing plus jitter: purely random detuning would leave gaps
            float spreadPosition = layer.Copies > 1 ? 2f * copy / (layer.Copies - 1) - 1 : 0;
            float detune = layer.Detune * (0.7f * spreadPosition + 0.3f * random.Range(-1f, 1f));
            float frequency = 440 * MathF.Pow(2, (key + part.Transpose + layer.Tune + detune - 69) / 12);
            // Odd copies swap sides so that pitch doesn't rise from left to right. Five copies
            // with spread 1 sit at -1, 0.5, 0, -0.5 and 1.
            float pan = Math.Clamp(
                layer.Pan + part.PanOffset + layer.Spread * (copy % 2 == 0 ? spreadPosition : -spreadPosition),
                -1,
                1
            );
            RenderNote(layer, start + layer.Scatter * random.Value, seconds, frequency, gain, pan);
        }
    }

    private void RenderNote(SoundLayer layer, float start, float seconds, float frequency, float gain, float pan)
    {
        var generator = ToneGenerator.Create(layer, frequency, seconds, random);
        // A random vibrato phase per copy keeps the copies from wavering in step.
        var envelope = new NoteEnvelope(layer, seconds, frequency, random.Value);
        float left = gain * MathF.Cos((pan + 1) * MathF.PI / 4);
        float right = gain * MathF.Sin((pan + 1) * MathF.PI / 4);
        float reverbSend = gain * layer.ReverbSend;
        int first = (int)(start * Rate);
        // The envelope reaches zero Release seconds after the held time, so the loop covers the
        // whole tail.
        int count = (int)((seconds + layer.Release) * Rate);
        for (int i = 0; i < count; i++)
        {
            if (i % ControlInterval == 0)
                envelope.Update(i / (float)Rate, ControlInterval);
            float sample = envelope.Apply(generator.Next(envelope.Frequency));
            buffer.Add(first + i, sample * left, sample * right, sample * reverbSend);
        }
    }
}
