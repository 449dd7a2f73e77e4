namespace Marchwyn.UI;

/// <summary>Draws the dotted route between the map's islands, golden up to the player's stage.</summary>
public sealed class SeaRoute : Component
{
    private const float Spacing = 30;

    private readonly List<Image> dots = [];
    private readonly List<int> stages = [];
    private int reachedStage;

    /// <summary>The islands, ordered by stage.</summary>
    public List<Rect> Islands { get; set; }

    /// <summary>The horizontal radius around an island that has no dots; the vertical one is smaller.</summary>
    public float Clearance { get; set; } = 150;

    /// <summary>The stage up to which the dots are golden.</summary>
    public int ReachedStage
    {
        get => reachedStage;
        set
        {
            reachedStage = value;
            Show();
        }
    }

    protected override void Started()
    {
        for (int i = 1; i < Islands.Count; i++)
            Connect(CenterOf(Islands[i - 1]), CenterOf(Islands[i]), i);
        Show();
    }

    private Vector2 CenterOf(Rect island)
    {
        var position = island.Object.LocalPosition;
        return new Vector2(position.X, position.Y);
    }

    private void Connect(Vector2 from, Vector2 to, int stage)
    {
        var delta = to - from;
        var bend = new Vector2(-delta.Y, delta.X) * (stage % 2 == 0 ? 0.12f : -0.12f);
        int count = Math.Max((int)(delta.Length() / Spacing), 2);
        for (int i = 1; i < count; i++)
        {
            float t = (float)i / count;
            var position = from + delta * t + bend * (4 * t * (1 - t));
            if (!IsOnIsland(position, from) && !IsOnIsland(position, to))
                AddDot(position, stage);
        }
    }

    private bool IsOnIsland(Vector2 position, Vector2 island) =>
        ((position - island) * new Vector2(1, 1.25f)).Length() < Clearance;

    private void AddDot(Vector2 position, int stage)
    {
        var dot = new SceneObject("Dot", Object);
        var image = dot.Add<Image>();
        image.IgnoresPointer = true;
        dot.Rect.At = position;
        dots.Add(image);
        stages.Add(stage);
    }

    private void Show()
    {
        for (int i = 0; i < dots.Count; i++)
            dots[i].Sprite = World.Current.Sprites.Find(stages[i] <= reachedStage ? "map/dotGold" : "map/dot");
    }
}
