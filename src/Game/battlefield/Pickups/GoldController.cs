namespace Marchwyn.Environment;

/// <summary>Scatters coins on a loose grid around the origin, for an island that has none of its own.</summary>
public sealed class GoldController : Component
{
    private const int FirstId = 1001;
    private const int IdsPerColumn = 1000;
    private const float MaxJitter = 10;

    public Template CoinTemplate { get; set; }

    /// <summary>Kept free of coins along the area's left and lower border.</summary>
    public float SpaceToMaximumScale { get; set; } = 30;
    public float SpaceBetweenGold { get; set; } = 40;
    public Vector2 Dimension { get; set; } = new(200, 200);

    [PublicAPI]
    public void SpawnCoins() => StartRoutine(SpawnGrid());

    /// <summary>One coin a frame.</summary>
    private IEnumerator<Wait> SpawnGrid()
    {
        int columns = CountOf(Dimension.X),
            rows = CountOf(Dimension.Y);
        for (int i = 0; i < columns; i++)
        for (int j = 0; j < rows; j++)
        {
            var position = new Vector3(GetCoordinate(Dimension.X, i), 1, GetCoordinate(Dimension.Y, j));
            CoinTemplate.Create<CollectableGold>(position, parent: Object).ID = FirstId + i * IdsPerColumn + j;
            yield return Wait.NextFrame;
        }
    }

    private int CountOf(float size) => (int)MathF.Ceiling((size - SpaceToMaximumScale) / SpaceBetweenGold);

    private float GetCoordinate(float size, int index) =>
        SpaceToMaximumScale - size / 2 + index * SpaceBetweenGold + RandomNumbers.Shared.Range(-MaxJitter, MaxJitter);
}
