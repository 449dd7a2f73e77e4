namespace Marchwyn.Engine.Typography;

using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>The letters that have been painted so far, by style and size.</summary>
internal sealed class LetterCase
{
    private readonly Dictionary<(int Letter, LetterStyle Style, int Pixels, int Quarter), LetterPicture> pictures = [];

    /// <summary>The picture of a letter, asked for when it is first wanted; it may become visible a little later.</summary>
    public LetterPicture Find(int letter, LetterStyle style, int pixels, int quarter, IPictureHost host)
    {
        if (pictures.TryGetValue((letter, style, pixels, quarter), out var picture))
        {
            if (picture.IsForgotten)
                picture.Want(host);
            return picture;
        }
        picture = new LetterPicture(letter, style, pixels, quarter);
        pictures.Add((letter, style, pixels, quarter), picture);
        picture.Want(host);

        // numbers change while somebody looks: the other digits have to be ready by then
        if (letter is >= '0' and <= '9')
            for (int digit = '0'; digit <= '9'; digit++)
                Find(digit, style, pixels, quarter, host);
        return picture;
    }
}
