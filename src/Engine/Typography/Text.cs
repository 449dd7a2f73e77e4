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
    private readonly TextBlock block;
    private readonly GlyphDrawer drawer = new();
    private string? term;

    public Text() => block = new TextBlock(() => Object?.RectOrNull?.ContentChanged());

    public string Value
    {
        get => block.Value;
        set => block.Value = value ?? "";
    }

    /// <summary>A localisation term; the text follows the current language.</summary>
    public string? Term
    {
        get => term;
        set
        {
            term = value;
            ApplyTerm();
        }
    }

    /// <summary>Set to false for player names and other untrusted text, which must be shown literally.</summary>
    public bool ParsesTags
    {
        get => block.ParsesTags;
        set => block.ParsesTags = value;
    }

    public TextStyle Style
    {
        get => block.Style;
        set => block.Style = value;
    }

    /// <summary>The font size, in pixels at 1920 × 1080.</summary>
    public float Size
    {
        get => block.Size;
        set => block.Size = value;
    }

    /// <summary>The smallest size to which overlong text shrinks; 0 = never shrink.</summary>
    public float MinSize
    {
        get => block.MinSize;
        set => block.MinSize = value;
    }

    public TextAlign Align
    {
        get => block.Align;
        set => block.Align = value;
    }
    public bool Wraps
    {
        get => block.Wraps;
        set => block.Wraps = value;
    }

    /// <summary>
    /// Lets a single line that is too long even at its smallest size end in an ellipsis. Only for text without tags.
    /// </summary>
    public bool Shortens
    {
        get => block.Shortens;
        set => block.Shortens = value;
    }

    public float LineSpacing
    {
        get => block.LineSpacing;
        set => block.LineSpacing = value;
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>The bottom colour of a vertical gradient on each glyph.</summary>
    public Color? LowerColor { get; set; }

    public Color OutlineColor { get; set; } = Color.Hex("#1a2140");

    /// <summary>Raised after each layout, so that code that bends the glyphs can do so again.</summary>
    public event Action<Text>? LaidOut;

    /// <summary>The laid-out glyphs. Code may move, rotate and colour them until the next layout.</summary>
    public Span<TextGlyph> Glyphs
    {
        get
        {
            EnsureLayout();
            return block.Glyphs;
        }
    }

    /// <summary>The font size after shrinking to fit.</summary>
    public float FittedSize
    {
        get
        {
            EnsureLayout();
            return block.FittedSize;
        }
    }

    internal override int SizePriority => 2;

    /// <summary>Discards what code has done to the glyphs: they are laid out again when they are next needed.</summary>
    public void InvalidateLayout() => block.Invalidate();

    internal override float PreferredWidth() => block.Measure(float.MaxValue).X;

    internal override float PreferredHeight(float width) => block.Measure(width).Y;

    internal override void Draw(WidgetDrawContext context)
    {
        if (Color.A <= 0 || Value.Length == 0)
            return;
        EnsureLayout();
        drawer.Draw(context, block, Color, LowerColor, OutlineColor);
    }

    protected internal override void Enabled()
    {
        Texts.OnLanguageChanged += ApplyTerm;
        ApplyTerm();
    }

    protected internal override void Disabled() => Texts.OnLanguageChanged -= ApplyTerm;

    private void EnsureLayout()
    {
        if (block.LayOut(Rect.Min, Rect.Max))
            SafeCall.Raise(this, LaidOut, this);
    }

    private void ApplyTerm()
    {
        if (term is not null)
            Value = Texts.Get(term);
    }
}
