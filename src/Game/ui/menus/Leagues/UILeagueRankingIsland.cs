namespace Marchwyn.UI;

/// <summary>The island behind the ranking; each has its own offset and scale.</summary>
public sealed class UILeagueRankingIsland : Component
{
    private static readonly (float X, float Y, float Scale)[] Placements =
    [
        (26, 16, 0.65f),
        (38, 3, 0.65f),
        (28, 1, 0.65f),
        (26, 0, 0.7f),
        (26, 0, 0.7f),
        (26, -18, 0.8f),
        (26, -18, 0.75f),
        (26, -10, 0.65f),
        (27, 0, 0.7f),
        (31, 0, 0.8f),
    ];

    public Rect RectTransform { get; set; }
    public Image Image { get; set; }

    /// <summary>The picture's height before it is scaled. The sprites differ in size.</summary>
    public float Height { get; set; } = 640;

    public void Init(int leagueId, string leagueString)
    {
        Image.Sprite = AtlasManager.FindMenuSprite(leagueString);
        Image.SetNativeSize();
        Image.Rect.Size *= Height / Image.Rect.Height;
        var (x, y, scale) = Placements[leagueId];
        RectTransform.At = new Vector2(x, y);
        RectTransform.Object.LocalScale = new Vector3(scale, scale, 1);
    }
}
