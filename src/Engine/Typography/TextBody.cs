namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Runtime;

/// <summary>A string and its format, laid out lazily. Used by both UI text and world text.</summary>
internal sealed class TextBody(Action changed)
{
    private readonly TextFlow flow = new();
    private string value = "";
    private LetterStyle style = LetterStyle.Plain;
    private float size = 32;
    private float smallestSize;
    private bool wraps = true;
    private bool readsTags = true;
    private TextAlign align = TextAlign.Center;
    private bool isRead;
    private bool isPlaced;
    private Vector2 min;
    private Vector2 max;
    private (float Width, Vector2 Size)? measured;

    public string Value
    {
        get => value;
        set => Set(ref this.value, value);
    }
    public LetterStyle Style
    {
        get => style;
        set => Set(ref style, value);
    }
    public float Size
    {
        get => size;
        set => Set(ref size, value);
    }
    public float SmallestSize
    {
        get => smallestSize;
        set => Set(ref smallestSize, value);
    }
    public bool Wraps
    {
        get => wraps;
        set => Set(ref wraps, value);
    }
    public bool ReadsTags
    {
        get => readsTags;
        set => Set(ref readsTags, value);
    }
    public TextAlign Align
    {
        get => align;
        set => Set(ref align, value);
    }

    public float LineSpacing
    {
        get => flow.Spacing;
        set
        {
            flow.Spacing = value;
            Forget();
        }
    }

    /// <summary>The font size after shrinking to fit.</summary>
    public float RealSize { get; private set; }

    public Span<TextLetter> Letters => flow.Letters;

    /// <summary>The text's size when wrapped at this width.</summary>
    public Vector2 Measure(float width)
    {
        if (measured?.Width != width)
        {
            Read();
            measured = (width, flow.Break(wraps ? width / size : float.MaxValue) * size);
        }
        return measured.Value.Size;
    }

    /// <summary>Lays the glyphs out in a rectangle; returns false if the layout was still valid.</summary>
    public bool Fit(Vector2 newMin, Vector2 newMax)
    {
        if (isPlaced && min == newMin && max == newMax)
            return false;
        (min, max) = (newMin, newMax);
        Read();
        RealSize = FindSize(max - min);
        flow.Break(wraps ? (max.X - min.X) / RealSize : float.MaxValue);
        flow.Place(min, max, RealSize, align);
        isPlaced = true;
        return true;
    }

    /// <summary>
    /// The largest whole size, up to the requested one, at which the text fits, without breaking words if possible.
    /// </summary>
    private float FindSize(Vector2 room)
    {
        if (smallestSize <= 0 || smallestSize >= size)
            return size;
        // allow broken words only if one is too long even at the minimum size
        Fits(smallestSize, room, mayBreakWords: true);
        bool mayBreakWords = flow.HasBrokenWord;
        if (Fits(size, room, mayBreakWords))
            return size;
        int fits = (int)smallestSize,
            tooLarge = (int)MathF.Ceiling(size);
        while (tooLarge - fits > 1)
        {
            int middle = (fits + tooLarge) / 2;
            if (Fits(middle, room, mayBreakWords))
                fits = middle;
            else
                tooLarge = middle;
        }
        return fits;
    }

    private bool Fits(float tried, Vector2 room, bool mayBreakWords)
    {
        var needed = flow.Break(wraps ? room.X / tried : float.MaxValue) * tried;
        return (mayBreakWords || !flow.HasBrokenWord) && needed.X <= room.X + 0.1f && needed.Y <= room.Y + 0.1f;
    }

    private void Read()
    {
        if (isRead)
            return;
        flow.Read(value, readsTags, style, size, World.Current.Alphabet);
        isRead = true;
    }

    private void Set<T>(ref T field, T newValue)
    {
        if (EqualityComparer<T>.Default.Equals(field, newValue))
            return;
        field = newValue;
        Forget();
    }

    private void Forget()
    {
        isRead = isPlaced = false;
        measured = null;
        changed();
    }
}
