namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Runtime;

/// <summary>A string and its format, laid out lazily. Used by both UI text and world text.</summary>
internal sealed class TextBlock(Action onChanged)
{
    private readonly TextLayout layout = new();
    private string value = "";
    private TextStyle style = TextStyle.Plain;
    private float size = 32;
    private float minSize;
    private bool wraps = true;
    private bool parsesTags = true;
    private bool shortens;
    private TextAlign align = TextAlign.Center;
    private bool isParsed;
    private bool isLaidOut;
    private Vector2 min;
    private Vector2 max;
    private (float Width, Vector2 Size)? measured;

    public string Value
    {
        get => value;
        set => Set(ref this.value, value);
    }
    public TextStyle Style
    {
        get => style;
        set => Set(ref style, value);
    }
    public float Size
    {
        get => size;
        set => Set(ref size, value);
    }
    public float MinSize
    {
        get => minSize;
        set => Set(ref minSize, value);
    }
    public bool Wraps
    {
        get => wraps;
        set => Set(ref wraps, value);
    }
    public bool ParsesTags
    {
        get => parsesTags;
        set => Set(ref parsesTags, value);
    }
    public bool Shortens
    {
        get => shortens;
        set => Set(ref shortens, value);
    }
    public TextAlign Align
    {
        get => align;
        set => Set(ref align, value);
    }

    public float LineSpacing
    {
        get => layout.Spacing;
        set
        {
            layout.Spacing = value;
            Invalidate();
        }
    }

    /// <summary>The font size after shrinking to fit.</summary>
    public float FittedSize { get; private set; }

    public Span<TextGlyph> Glyphs => layout.Glyphs;

    /// <summary>The text's size when wrapped at this width.</summary>
    public Vector2 Measure(float width)
    {
        if (measured?.Width != width)
        {
            Parse();
            measured = (width, layout.BreakLines(wraps ? width / size : float.MaxValue) * size);
        }
        return measured.Value.Size;
    }

    /// <summary>Lays the glyphs out in a rectangle; returns false if the layout was still valid.</summary>
    public bool LayOut(Vector2 newMin, Vector2 newMax)
    {
        if (isLaidOut && min == newMin && max == newMax)
            return false;
        (min, max) = (newMin, newMax);
        Parse();
        FittedSize = FindBestFitSize(max - min);
        var needed = layout.BreakLines(wraps ? (max.X - min.X) / FittedSize : float.MaxValue) * FittedSize;
        if (shortens && needed.X > max.X - min.X + 0.1f)
            Shorten((max.X - min.X) / FittedSize);
        layout.PositionGlyphs(min, max, FittedSize, align);
        isLaidOut = true;
        return true;
    }

    /// <summary>
    /// The largest whole size, up to the requested one, at which the text fits, without breaking words if possible.
    /// </summary>
    private float FindBestFitSize(Vector2 space)
    {
        if (minSize <= 0 || minSize >= size)
            return size;
        // allow broken words only if one is too long even at the minimum size
        Fits(minSize, space, mayBreakWords: true);
        bool mayBreakWords = layout.HasBrokenWord;
        if (Fits(size, space, mayBreakWords))
            return size;
        int fits = (int)minSize,
            tooLarge = (int)MathF.Ceiling(size);
        while (tooLarge - fits > 1)
        {
            int mid = (fits + tooLarge) / 2;
            if (Fits(mid, space, mayBreakWords))
                fits = mid;
            else
                tooLarge = mid;
        }
        return fits;
    }

    private bool Fits(float candidateSize, Vector2 space, bool mayBreakWords)
    {
        var needed = layout.BreakLines(wraps ? space.X / candidateSize : float.MaxValue) * candidateSize;
        return (mayBreakWords || !layout.HasBrokenWord) && needed.X <= space.X + 0.1f && needed.Y <= space.Y + 0.1f;
    }

    /// <summary>Replaces the end of a single line by an ellipsis.</summary>
    private void Shorten(float width)
    {
        // the glyphs are no longer those of the whole text
        isParsed = false;
        for (int length = value.Length - 1; length >= 0; length--)
        {
            if (length > 0 && char.IsHighSurrogate(value[length - 1]))
                continue;
            layout.Parse(value[..length] + '…', parsesTags: false, style, size, World.Current.Font);
            if (layout.BreakLines(float.MaxValue).X <= width)
                return;
        }
    }

    private void Parse()
    {
        if (isParsed)
            return;
        layout.Parse(value, parsesTags, style, size, World.Current.Font);
        isParsed = true;
        // a row or column may only measure the text again, and the new glyphs have no place yet
        isLaidOut = false;
    }

    private void Set<T>(ref T field, T newValue)
    {
        if (EqualityComparer<T>.Default.Equals(field, newValue))
            return;
        field = newValue;
        Invalidate();
    }

    public void Invalidate()
    {
        isParsed = isLaidOut = false;
        measured = null;
        onChanged();
    }
}
