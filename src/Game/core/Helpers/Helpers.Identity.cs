namespace Marchwyn.Core;

using System.Security.Cryptography;
using System.Text;

public static partial class Helpers
{
    /// <summary>This installation's id. It stays on this device: others know the player by <see cref="GetPublicId"/>.</summary>
    public static string GetUniqueID() => GetKeptId("MaskedUdidHash");

    /// <summary>The id that rooms and other players see.</summary>
    public static string GetPublicId() => GetKeptId("PublicId");

    public static string GetBundleVersion() => TrackedBundleVersion.Current.version;

    /// <summary>32 upper-case digits. Good for telling things apart, not for keeping secrets.</summary>
    public static string CalculateMD5Hash(string text) => Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(text)));

    private static string GetKeptId(string key)
    {
        string id = Preferences.GetText(key);
        if (id.Length == 0)
        {
            id = Guid.NewGuid().ToString();
            Preferences.Set(key, id!); // a GUID's text is not null
            Preferences.Flush();
        }
        return id;
    }
}
