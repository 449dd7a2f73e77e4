namespace Marchwyn.Engine.Typography;

using Marchwyn.Engine.Data;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Layout;

/// <summary>
/// A text widget. Without an explicit size, its rectangle fits the text. Supports the tags &lt;color=#ffcc00&gt;,
/// &lt;size=40&gt;, &lt;size=80%&gt; and &lt;b&gt;, each with a closing tag.
/// </summary>
public sealed class Text : Widget, IColored
{
    private readonly TextBody body;
    private readonly LetterDrawer drawer = new();
    private string? term;

    public Text() => body = new TextBody(() => Object?.OwnRect?.ContentChanged());

    public string Value
    {
        get => body.Value;
        set => body.Value = value ?? "";
    }

    /// <summary>A localisation term; the text follows the current language.</summary>
    public string? Term
    {
        get => term;
        set
        {
            term = value;
            ShowTerm();
        }
    }

    /// <summary>Set to false for player names and other untrusted text, which must be shown literally.</summary>
    public bool ReadsTags
    {
        get => body.ReadsTags;
        set => body.ReadsTags = value;
    }

    public LetterStyle Style
    {
        get => body.Style;
        set => body.Style = value;
    }

    /// <summary>The font size, in pixels at 1920 × 1080.</summary>
    public float Size
    {
        get => body.Size;
        set => body.Size = value;
    }

    /// <summary>The smallest size to which overlong text shrinks; 0 = never shrink.</summary>
    public float SmallestSize
    {
        get => body.SmallestSize;
        set => body.SmallestSize = value;
    }

    public TextAlign Align
    {
        get => body.Align;
        set => body.Align = value;
    }
    public bool Wraps
    {
        get => body.Wraps;
        set => body.Wraps = value;
    }
    public float LineSpacing
    {
        get => body.LineSpacing;
        set => body.LineSpacing = value;
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>The bottom colour of a vertical gradient on each glyph.</summary>
    public Color? LowerColor { get; set; }

    public Color OutlineColor { get; set; } = Color.Hex("#1a2140");

    /// <summary>Raised after each layout, so that code that bends the glyphs can do so again.</summary>
    public event Action<Text>? Placed;

    /// <summary>The laid-out glyphs. Code may move, rotate and colour them until the next layout.</summary>
    public Span<TextLetter> Letters
    {
        get
        {
            Place();
            return body.Letters;
        }
    }

    /// <summary>The font size after shrinking to fit.</summary>
    public float RealSize
    {
        get
        {
            Place();
            return body.RealSize;
        }
    }

    internal override int SizeRank => 2;

    internal override float NaturalWidth() => body.Measure(float.MaxValue).X;

    internal override float NaturalHeight(float width) => body.Measure(width).Y;

    internal override void Draw(Brush brush)
    {
        if (Color.A <= 0 || Value.Length == 0)
            return;
        Place();
        drawer.Draw(brush, body, Color, LowerColor, OutlineColor);
    }

    protected internal override void Enabled()
    {
        Texts.OnLanguageChanged += ShowTerm;
        ShowTerm();
    }

    protected internal override void Disabled() => Texts.OnLanguageChanged -= ShowTerm;

    private void Place()
    {
        if (body.Fit(Rect.Min, Rect.Max))
            Guard.Raise(this, Placed, this);
    }

    private void ShowTerm()
    {
        if (term is not null)
            Value = Texts.Get(term);
    }
}
