namespace Marchwyn.UI;

/// <summary>Marks the way from island to island with dots: golden ones as far as the player has come.</summary>
public sealed class SeaRoute : Component
{
    private const float Spacing = 30;

    private readonly List<Image> dots = [];
    private readonly List<int> stages = [];
    private int reached;

    /// <summary>The islands in their order.</summary>
    public List<Rect> Stops { get; set; }

    /// <summary>How far from an island's middle its dots begin, across; up and down it is less.</summary>
    public float Clearance { get; set; } = 150;

    /// <summary>The stage up to which the dots are golden.</summary>
    public int Reached
    {
        get => reached;
        set
        {
            reached = value;
            Show();
        }
    }

    protected override void Started()
    {
        for (int i = 1; i < Stops.Count; i++)
            Connect(Middle(Stops[i - 1]), Middle(Stops[i]), i);
        Show();
    }

    private Vector2 Middle(Rect island)
    {
        var place = island.Object.LocalPosition;
        return new Vector2(place.X, place.Y);
    }

    private void Connect(Vector2 from, Vector2 to, int stage)
    {
        var way = to - from;
        var bend = new Vector2(-way.Y, way.X) * (stage % 2 == 0 ? 0.12f : -0.12f);
        int count = Math.Max((int)(way.Length() / Spacing), 2);
        for (int i = 1; i < count; i++)
        {
            float share = (float)i / count;
            var place = from + way * share + bend * (4 * share * (1 - share));
            if (!IsOn(place, from) && !IsOn(place, to))
                AddDot(place, stage);
        }
    }

    private bool IsOn(Vector2 place, Vector2 island) => ((place - island) * new Vector2(1, 1.25f)).Length() < Clearance;

    private void AddDot(Vector2 place, int stage)
    {
        var dot = new SceneObject("Dot", Object);
        var picture = dot.Add<Image>();
        picture.LetsThrough = true;
        dot.Rect.At = place;
        dots.Add(picture);
        stages.Add(stage);
    }

    private void Show()
    {
        for (int i = 0; i < dots.Count; i++)
            dots[i].Sprite = World.Current.Sprites.Find(stages[i] <= reached ? "map/dotGold" : "map/dot");
    }
}
