namespace Marchwyn.Engine;

/// <summary>The letters that have been painted so far, by style and size.</summary>
internal sealed class LetterCase
{
    private readonly Dictionary<(int Letter, LetterStyle Style, int Pixels), LetterPicture> pictures = [];

    /// <summary>The picture of a letter, asked for when it is first wanted; it may become visible a little later.</summary>
    public LetterPicture Find(int letter, LetterStyle style, int pixels, IPictureHost host)
    {
        if (pictures.TryGetValue((letter, style, pixels), out var picture))
            return picture;
        picture = new LetterPicture(letter, style, pixels);
        pictures.Add((letter, style, pixels), picture);
        host.Bake(picture);
        return picture;
    }
}
