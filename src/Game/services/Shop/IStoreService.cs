namespace Marchwyn.Services;

/// <summary>A platform's store, which sells items for money. A desktop has none.</summary>
public interface IStoreService
{
    bool IsAvailable { get; }

    StoreProduct? FindProduct(string productId);

    /// <summary>Runs the store's purchase and tells whether the item was paid.</summary>
    void Buy(string productId, Action<bool> onFinished);
}

/// <summary>A store's listing of an item. Its description holds the item's content, like the catalogue's.</summary>
public sealed record StoreProduct(
    string Id,
    string Title,
    string Description,
    float Price,
    string IsoCurrencyCode,
    string PriceText
);
