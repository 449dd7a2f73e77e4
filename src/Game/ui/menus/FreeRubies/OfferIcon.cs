namespace Marchwyn.UI;

/// <summary>Downloads the icons that the offers feed names.</summary>
internal static class OfferIcon
{
    private const int MaxBytes = 2 << 20;

    /// <summary>A failure leaves the image as it is.</summary>
    public static IEnumerator<Wait> Load(Image image, string url)
    {
        var request = WebRequest.Get(url);
        request.MaxResponseBytes = MaxBytes;
        yield return Wait.For(request.Send());
        if (
            request.HasSucceeded
            && EncodedImage.ToSprite($"Offers/{Helpers.GetUrlHash(url)}", request.Bytes) is { } icon
        )
            image.Sprite = icon;
        else
            DebugController.Log($"WWW Error: {request.Error ?? $"no image, status {request.StatusCode}"}");
    }
}
