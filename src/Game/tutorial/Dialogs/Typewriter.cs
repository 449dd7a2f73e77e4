namespace Marchwyn.Tutorial;

/// <summary>Reveals a text letter by letter. It is laid out whole, so no word jumps to the next line.</summary>
public sealed class Typewriter : Component
{
    /// <summary>How many letters fade in at the same time.</summary>
    private const float FadingLetters = 4;

    private float progress = 1;

    public Text Text { get; set; }

    /// <summary>From 0, nothing shown, to 1.</summary>
    public float Progress
    {
        get => progress;
        set
        {
            progress = value;
            Reveal(Text);
        }
    }

    /// <summary>Sets the text, with no letter shown yet.</summary>
    public void Prepare(string text)
    {
        Text.Value = text;
        Progress = 0;
    }

    protected override void Enabled() => Text.LaidOut += Reveal;

    protected override void Disabled() => Text.LaidOut -= Reveal;

    private void Reveal(Text text)
    {
        var glyphs = text.Glyphs;
        float front = progress * (glyphs.Length + FadingLetters);
        for (int i = 0; i < glyphs.Length; i++)
            glyphs[i].Color = (glyphs[i].Color ?? text.Color).WithAlpha(Math.Clamp((front - i) / FadingLetters, 0, 1));
    }
}
