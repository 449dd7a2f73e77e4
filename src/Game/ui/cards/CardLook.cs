namespace Marchwyn.UI;

/// <summary>
/// Follows a card's picture and frame: the window takes the colour of the picture's kind, so that a hand of cards is
/// told apart at a glance, and the stars are those of the frame.
/// </summary>
public sealed class CardLook : Component
{
    private const int FirstWithRays = 3;

    private static readonly Dictionary<string, Color> Colors = new()
    {
        ["RangeAttack"] = Color.Hex("#5dbcff"),
        ["Schild"] = Color.Hex("#ffc46b"),
        ["Split"] = Color.Hex("#a48bff"),
        ["Dragon"] = Color.Hex("#ff8c74"),
        ["Sword"] = Color.Hex("#5fd6c9"),
        ["Speed"] = Color.Hex("#7fdb7a"),
    };

    private Sprite? shownPicture;
    private Sprite? shownFrame;

    /// <summary>Named like the card's kind.</summary>
    public Image Picture { get; set; }

    /// <summary>Its name ends with the number of stars.</summary>
    public Image Border { get; set; }

    public Image Window { get; set; }
    public Image Stars { get; set; }

    protected override void Enabled() => Follow();

    protected override void LateFrame() => Follow();

    private void Follow()
    {
        if (Picture.Sprite == shownPicture && Border.Sprite == shownFrame)
            return;
        (shownPicture, shownFrame) = (Picture.Sprite, Border.Sprite);
        Window.Color = Colors.GetValueOrDefault(shownPicture?.Name.Split('/')[^1] ?? "", Color.White);
        int stars = shownFrame?.Name[^1] - '0' ?? 0;
        Window.Sprite = World.Current.Sprites.Find(
            stars >= FirstWithRays ? "interface/cardRays" : "interface/cardGlow"
        );
        Stars.Object.SetActive(stars is > 0 and < 5);
        if (Stars.Object.IsSelfActive)
            Stars.Sprite = World.Current.Sprites.Find($"interface/cardStars_{stars}");
    }
}
