/*
 * Turns a word into a timed row of speech sounds. A table gives each known letter its formants,
 * levels and fixed length; Schedule looks the letters up, shares the note's leftover time among
 * the vowels and adds up the lengths to get each start. The table is only read, so calls don't
 * affect one another.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>
/// One speech sound: its first three formants in hertz, the levels of voicing, aspiration and frication, and its
/// duration. Vowels have no fixed duration; they share the rest of the note.
/// </summary>
internal readonly record struct Phoneme(
    float F1,
    float F2,
    float F3,
    float Voicing,
    float Aspiration,
    float Frication = 0,
    float Seconds = 0,
    bool IsPlosive = false
)
{
    /// <summary>
    /// Seconds of 0 marks a vowel and F1 of 0 a sound that borrows its formants; Schedule tests for
    /// both, so a new consonant needs a length above 0. Letters match by exact case.
    /// </summary>
    private static readonly Dictionary<char, Phoneme> ByLetter = new()
    {
        ['a'] = new(760, 1180, 2500, 1, 0.03f),
        ['ä'] = new(660, 1700, 2450, 1, 0.03f),
        ['e'] = new(470, 1950, 2600, 1, 0.02f),
        ['i'] = new(290, 2250, 2950, 1, 0.02f),
        ['o'] = new(480, 860, 2450, 1, 0.03f),
        ['ö'] = new(450, 1450, 2300, 1, 0.03f),
        ['u'] = new(330, 760, 2250, 1, 0.03f),
        ['ü'] = new(300, 1750, 2250, 1, 0.02f),
        ['h'] = new(0, 0, 0, 0, 0.5f, Seconds: 0.07f),
        ['y'] = new(290, 2200, 2900, 0.8f, 0.03f, Seconds: 0.06f),
        ['w'] = new(300, 650, 2200, 0.7f, 0.02f, Seconds: 0.06f),
        ['r'] = new(420, 1250, 1650, 0.6f, 0.05f, Seconds: 0.07f),
        ['l'] = new(360, 1150, 2700, 0.6f, 0.02f, Seconds: 0.06f),
        ['m'] = new(260, 950, 2200, 0.35f, 0, Seconds: 0.08f),
        ['n'] = new(260, 1550, 2500, 0.35f, 0, Seconds: 0.07f),
        ['v'] = new(300, 1100, 2300, 0.35f, 0.1f, Seconds: 0.06f),
        ['f'] = new(300, 1100, 2300, 0, 0.1f, 0.25f, 0.08f),
        ['s'] = new(300, 1700, 2600, 0, 0, 1, 0.09f),
        ['k'] = new(300, 1800, 2300, 0, 0, 0, 0.07f, IsPlosive: true),
        ['t'] = new(300, 1750, 2700, 0, 0, 0, 0.06f, IsPlosive: true),
        ['p'] = new(300, 900, 2200, 0, 0, 0, 0.06f, IsPlosive: true),
        ['g'] = new(280, 1900, 2300, 0.15f, 0, 0, 0.05f, IsPlosive: true),
        ['d'] = new(280, 1750, 2700, 0.15f, 0, 0, 0.045f, IsPlosive: true),
        ['b'] = new(280, 850, 2200, 0.15f, 0, 0, 0.045f, IsPlosive: true),
        ['-'] = new(450, 1450, 2300, 0, 0, Seconds: 0.08f),
    };

    /// <summary>Spreads a word's phonemes over a note and returns each with its start time.</summary>
    public static (Phoneme Phoneme, float Start)[] Schedule(string word, float seconds)
    {
        var phonemes = word.Select(character =>
                ByLetter.TryGetValue(character, out var phoneme)
                    ? phoneme
                    : throw new FormatException(
                        $"a voice can't say '{character}' of \"{word}\", expected {string.Concat(ByLetter.Keys)}"
                    )
            )
            .ToArray();
        float consonants = phonemes.Sum(phoneme => phoneme.Seconds);
        // "hallo" over 0.5 s: the consonants take 0.19 s, so the two vowels get 0.155 s each and
        // the starts are 0, 0.07, 0.225, 0.285 and 0.345. The inner Max avoids dividing by zero in
        // a word without vowels; the 0.04 s floor lets a crowded word run past the note's end.
        float vowel = Math.Max(
            0.04f,
            (seconds - consonants) / Math.Max(1, phonemes.Count(phoneme => phoneme.Seconds == 0))
        );

        var timeline = new (Phoneme, float)[phonemes.Length];
        float start = 0;
        for (int i = 0; i < phonemes.Length; i++)
        {
            // an h takes the formants of the following vowel
            var phoneme = phonemes[i];
            // Reads from phonemes, which the loop leaves unchanged; a final h has no successor and
            // keeps its zeros.
            if (phoneme.F1 == 0 && i + 1 < phonemes.Length)
                phoneme = phoneme with { F1 = phonemes[i + 1].F1, F2 = phonemes[i + 1].F2, F3 = phonemes[i + 1].F3 };
            timeline[i] = (phoneme, start);
            start += phoneme.Seconds > 0 ? phoneme.Seconds : vowel;
        }
        return timeline;
    }
}
