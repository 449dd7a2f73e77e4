namespace Marchwyn.Desktop.Art.Lettering;

using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Lettering;
using SkiaSharp;

/// <summary>Draws lines of text as the game does: first all backings, then all faces.</summary>
internal sealed class SpecimenText(SKCanvas canvas, Alphabet alphabet, PlayerFonts fonts)
{
    private readonly LetterPainter painter = new(alphabet, fonts);

    public void Centre(string text, LetterStyle style, float size, float x, float y, SKColor? color = null) =>
        Write(text, style, size, x - Place(text, style, size).Width / 2, y, color);

    public void Write(string text, LetterStyle style, float size, float x, float y, SKColor? color = null)
    {
        var letters = Place(text, style, size)
            .Letters.Select(letter =>
                (
                    Pictures: painter.Paint(letter.Letter, style, size, Shift(x + letter.X)),
                    X: x + letter.X - Shift(x + letter.X)
                )
            )
            .ToList();
        foreach (var (pictures, pen) in letters)
            if (pictures.Back is { } back)
                Draw(back, pen, y, SKColor.Parse("#1a2140"));
        foreach (var (pictures, pen) in letters)
            Draw(pictures.Face, pen, y, color ?? SKColors.White);

        float Shift(float place) => size < 32 ? ((int)MathF.Round(place * 4) & 3) / 4f : 0;
    }

    private (List<(int Letter, float X)> Letters, float Width) Place(string text, LetterStyle style, float size)
    {
        var letters = new List<(int, float)>();
        float x = 0;
        for (int i = 0; i < text.Length; i++)
        {
            int before = i > 0 ? text[i - 1] : 0,
                after = i + 1 < text.Length ? text[i + 1] : 0;
            int letter = Alphabet.InContext(before, text[i], after);
            x += alphabet.Kerning(before, letter, style.Weight) * size;
            letters.Add((letter, x));
            x += (alphabet.Advance(letter, style.Weight) + style.Spacing) * size;
        }

        return (letters, x - style.Spacing * size);
    }

    private void Draw(BakedPicture picture, float x, float y, SKColor tint)
    {
        using var bitmap = new SKBitmap(
            new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        picture.Pixels.CopyTo(bitmap.GetPixelSpan());
        using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate) };
        canvas.DrawBitmap(
            bitmap,
            MathF.Round(x) + picture.Corner.X,
            MathF.Round(y) + picture.Corner.Y,
            SKSamplingOptions.Default,
            paint
        );
    }
}
