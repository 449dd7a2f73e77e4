namespace Marchwyn.Core;

/// <summary>
/// Picture downloads. The URLs come from other players and feeds, so only http and https are loaded, within limits.
/// </summary>
public static partial class Helpers
{
    private const int MaxImageBytes = 2 << 20;
    private const double ImageCacheDays = 2;
    private const float ImageTimeoutSeconds = 20;

    // in-memory cache: player lists show the same avatars repeatedly
    private static readonly Dictionary<string, Sprite> LoadedImages = [];

    private static Sprite? defaultAvatar;
    private static Sprite? socialDefaultAvatar;
    private static Sprite? socialLoginAvatar;

    public static Sprite? GetDefaultAvatar() =>
        defaultAvatar ??= World.Current.Sprites.Find("Avatars/iconAvatarDefault");

    /// <summary>For a player without an avatar.</summary>
    public static Sprite? GetSocialDefaultAvatar() =>
        socialDefaultAvatar ??= World.Current.Sprites.Find("Avatars/socialAvatarDefault");

    public static Sprite? GetSocialLoginAvatar() =>
        socialLoginAvatar ??= World.Current.Sprites.Find("Avatars/socialLogin");

    /// <summary>Shows the image at a URL, or the built-in avatar of that name.</summary>
    /// <param name="portrait">Shown until there is one, in place of the default avatar.</param>
    public static IEnumerator<Wait> LoadImage(Image image, string? url, Sprite? portrait = null)
    {
        DebugController.Log("LoadImage: " + url);
        return LoadSprite(
            "Avatars",
            url,
            1000,
            sprite => image.Sprite = sprite ?? portrait ?? GetSocialDefaultAvatar()
        );
    }

    public static IEnumerator<Wait> LoadImage(SpriteRenderer spriteRenderer, Vector3 scale, string? url) =>
        LoadSprite(
            "Bots",
            url,
            100,
            sprite =>
            {
                spriteRenderer.Sprite = sprite ?? GetDefaultAvatar();
                spriteRenderer.Object.LocalScale = scale;
            }
        );

    /// <summary>Shows the image at a URL on the named layer of a sprite, and hides the layer without one.</summary>
    [PublicAPI]
    public static IEnumerator<Wait> LoadTexture(SceneObject layers, string textureId, string? url)
    {
        var layer = layers.Child(textureId)!.GetRequired<SpriteRenderer>(); // the caller names one that exists
        return LoadSprite(
            "Textures",
            url,
            100,
            sprite =>
            {
                layer.Sprite = sprite;
                layer.Object.SetActive(sprite is not null);
            }
        );
    }

    /// <summary>Shows the icon at a URL. A failure leaves the image as it is.</summary>
    public static IEnumerator<Wait> LoadIcon(Image image, string? url) =>
        LoadSprite("Offers", url, 0, sprite => image.Sprite = sprite ?? image.Sprite);

    /// <summary>The cache file name of a URL; stable across runs.</summary>
    public static string GetUrlHash(string url) => TextHash.Of(url).ToString("X8");

    private static IEnumerator<Wait> LoadSprite(string atlas, string? url, int minBytes, Action<Sprite?> onLoaded)
    {
        if (string.IsNullOrEmpty(url) || !IsWebAddress(url))
        {
            bool isName = !string.IsNullOrEmpty(url) && url.AsSpan().IndexOfAny('/', '\\') < 0;
            onLoaded(isName ? World.Current.Sprites.FindOptional($"{atlas}/{url}") : null);
            yield break;
        }

        string name = $"{atlas}/{GetUrlHash(url)}";
        if (LoadedImages.TryGetValue(name, out var sprite))
        {
            onLoaded(sprite);
            yield break;
        }
        string? file = Preferences.Folder is { } folder ? Path.Combine(folder, GetUrlHash(url)) : null;
        sprite = ReadFromCache(file) is { } cached ? EncodedImage.ToSprite(name, cached) : null;
        if (sprite is null)
        {
            onLoaded(null);
            var request = WebRequest.Get(url);
            (request.MaxResponseBytes, request.TimeoutSeconds) = (MaxImageBytes, ImageTimeoutSeconds);
            yield return Wait.For(request.Send());
            sprite =
                request.HasSucceeded && request.Bytes.Length > minBytes
                    ? EncodedImage.ToSprite(name, request.Bytes)
                    : null;
            if (sprite is null)
                DebugController.Log($"WWW Error: {request.Error ?? $"no image, status {request.StatusCode}"}");
            else if (file is not null)
                WriteToCache(file, request.Bytes);
        }
        if (sprite is not null)
            LoadedImages[name] = sprite;
        onLoaded(sprite);
    }

    private static bool IsWebAddress(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    private static byte[]? ReadFromCache(string? file)
    {
        try
        {
            return file is not null && File.GetLastWriteTimeUtc(file).AddDays(ImageCacheDays) > DeviceClock.UtcNow
                ? File.ReadAllBytes(file)
                : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static void WriteToCache(string file, byte[] bytes)
    {
        try
        {
            if (!DiskSpace.IsScarce(Path.GetDirectoryName(file)!)) // the file is in the profile's folder
                File.WriteAllBytes(file, bytes);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            DebugController.LogWarning("Image could't be saved " + file);
        }
    }
}
