namespace Marchwyn.Engine.Audio.Synthesis;

using System.Globalization;
using Marchwyn.Engine.Data;

/// <summary>A note: start and length in beats, key number (69 = A4) and level in decibels.</summary>
internal readonly record struct Note(float Beat, float Beats, float Key, float Level)
{
    /// <summary>
    /// Parses "C4 E4:.5 G4 | A3+C4!:2 -": a colon sets the length in beats from there on, + joins a chord, ! accents
    /// and ? softens a note, - is a rest, and x is an unpitched note.
    /// </summary>
    public static List<Note> Parse(string text, out float beats)
    {
        var notes = new List<Note>();
        float length = 1;
        beats = 0;
        foreach (string token in text.Split([' ', '\n', '\r', '\t', '|'], StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = token.Split(':');
            if (parts.Length > 2 || (parts.Length == 2 && !InvariantNumber.TryParse(parts[1], out length)))
                throw InvalidNote(token);

            if (parts[0] != "-")
            {
                float level = parts[0][^1] switch
                {
                    '!' => 4,
                    '?' => -6,
                    _ => 0,
                };
                foreach (string pitch in parts[0].TrimEnd('!', '?').Split('+'))
                    notes.Add(new(beats, length, ParsePitch(pitch) ?? throw InvalidNote(token), level));
            }
            beats += length;
        }
        return notes;
    }

    private static float? ParsePitch(string pitch)
    {
        if (pitch == "x")
            return 69;
        int step = pitch.Length > 1 ? "C D EF G A B".IndexOf(pitch[0]) : -1;
        if (step < 0)
            return null;

        int accidental = pitch[1] switch
        {
            '#' => 1,
            'b' => -1,
            _ => 0,
        };
        return int.TryParse(pitch.AsSpan(accidental == 0 ? 1 : 2), CultureInfo.InvariantCulture, out int octave)
            ? 12 * (octave + 1) + step + accidental
            : null;
    }

    private static FormatException InvalidNote(string token) =>
        new($"\"{token}\" is not a note, expected one such as C4, F#3:0.5, A3+C4!:2, x or -");
}
