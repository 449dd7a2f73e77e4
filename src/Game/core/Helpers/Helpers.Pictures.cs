/*
 * Loads portraits for images and sprite renderers, and supplies the built-in avatars used when
 * there is none. Both LoadImage overloads hand LoadPicture a callback that sets the sprite.
 * LoadPicture tries the built-in sprites for a plain name; for a web address it tries
 * LoadedPictures, then a file in the profile folder, then the network. A downloaded picture is put
 * into both caches on the way back. The work advances only as the returned enumerator is run.
 */
namespace Marchwyn.Core;

/// <summary>Players' portraits from the net. Strangers chose the addresses, so only harmless ones are followed.</summary>
public static partial class Helpers
{
    private const int LargestPicture = 2 << 20;
    /// <summary>
    /// Applies to the file's last write time; pictures already in LoadedPictures are not checked
    /// for age.
    /// </summary>
    private const double FreshDays = 2;
    private const float PictureSeconds = 20;

    // a list of players shows the same faces again and again
    private static readonly Dictionary<string, Sprite> LoadedPictures = [];

    /// <summary>
    /// Each avatar is looked up on first use; a null result is not kept, so the next call looks
    /// again.
    /// </summary>
    private static Sprite? defaultAvatar;
    private static Sprite? socialDefaultAvatar;
    private static Sprite? socialLoginAvatar;

    public static Sprite? GetDefaultAvatar() =>
        defaultAvatar ??= World.Current.Sprites.Find("Avatars/iconAvatarDefault");

    /// <summary>For a player without a picture.</summary>
    public static Sprite? GetSocialDefaultAvatar() =>
        socialDefaultAvatar ??= World.Current.Sprites.Find("Avatars/socialAvatarDefault");

    public static Sprite? GetSocialLoginAvatar() =>
        socialLoginAvatar ??= World.Current.Sprites.Find("Avatars/socialLogin");

    /// <summary>Shows the picture of this address, or the game's own one of this name.</summary>
    public static IEnumerator<Wait> LoadImage(Image image, string? url)
    {
        // This method is not an iterator itself, so the log entry appears at the call, before any
        // loading starts.
        DebugController.Log("LoadImage: " + url);
        return LoadPicture("Avatars", url, 1000, picture => image.Sprite = picture ?? GetSocialDefaultAvatar());
    }

    public static IEnumerator<Wait> LoadImage(SpriteRenderer spriteRenderer, Vector3 scale, string? url) =>
        LoadPicture(
            "Bots",
            url,
            100,
            picture =>
            {
                spriteRenderer.Sprite = picture ?? GetDefaultAvatar();
                spriteRenderer.Object.LocalScale = scale;
            }
        );

    /// <summary>The name under which a downloaded picture is kept: the same in every run.</summary>
    public static string GetUrlHash(string url) => TextHash.Of(url).ToString("X8");

    /// <summary>
    /// Calls show once when the picture is at hand, but twice around a download: first with null,
    /// then with the result. The callback must therefore accept null and repeated calls.
    /// </summary>
    private static IEnumerator<Wait> LoadPicture(string atlas, string? url, int leastBytes, Action<Sprite?> show)
    {
        if (string.IsNullOrEmpty(url) || !IsWebAddress(url))
        {
            // A name with a slash or backslash is refused, so it cannot point outside the atlas.
            bool isName = !string.IsNullOrEmpty(url) && url.AsSpan().IndexOfAny('/', '\\') < 0;
            show(isName ? World.Current.Sprites.FindIfDrawn($"{atlas}/{url}") : null);
            yield break;
        }

        // The key includes the atlas, so one address can have a sprite in each; the file name
        // leaves it out, so they share the file.
        string name = $"{atlas}/{GetUrlHash(url)}";
        if (LoadedPictures.TryGetValue(name, out var picture))
        {
            show(picture);
            yield break;
        }
        string? file = Preferences.Folder is { } folder ? Path.Combine(folder, GetUrlHash(url)) : null;
        picture = ReadFresh(file) is { } kept ? Photo.Read(name, kept) : null;
        if (picture is null)
        {
            // Puts the default in place while the download runs.
            show(null);
            var request = WebRequest.Get(url);
            (request.BytesAllowed, request.SecondsAllowed) = (LargestPicture, PictureSeconds);
            yield return Wait.For(request.Send());
            picture =
                request.HasSucceeded && request.Bytes.Length > leastBytes ? Photo.Read(name, request.Bytes) : null;
            // Bytes are kept only once they have been read as a picture, so a failed answer never
            // reaches the disk.
            if (picture is not null && file is not null)
                Keep(file, request.Bytes);
        }
        // Failures are not remembered, so a later call tries again.
        if (picture is not null)
            LoadedPictures[name] = picture;
        show(picture);
    }

    private static bool IsWebAddress(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    private static byte[]? ReadFresh(string? file)
    {
        try
        {
            // For a missing file GetLastWriteTimeUtc returns a date in 1601 instead of throwing,
            // so it counts as stale and needs no separate check.
            return file is not null && File.GetLastWriteTimeUtc(file).AddDays(FreshDays) > DeviceClock.UtcNow
                ? File.ReadAllBytes(file)
                : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // An unreadable file is treated like a missing one and leads to a download.
            return null;
        }
    }

    private static void Keep(string file, byte[] bytes)
    {
        try
        {
            // Overwriting a stale file renews its write time, which restarts the FreshDays period.
            File.WriteAllBytes(file, bytes);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            DebugController.LogWarning("Image could't be saved " + file);
        }
    }
}
