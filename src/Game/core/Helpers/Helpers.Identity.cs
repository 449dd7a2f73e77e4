namespace Marchwyn.Core;

using System.Security.Cryptography;
using System.Text;

public static partial class Helpers
{
    /// <summary>The install id. It never leaves the device; other players see the rooms user id.</summary>
    public static string GetUniqueID()
    {
        const string Key = "MaskedUdidHash";
        string id = Preferences.GetText(Key);
        if (id.Length == 0)
        {
            id = Guid.NewGuid().ToString();
            SaveController.Commit(() => Preferences.Set(Key, id));
        }
        return id;
    }

    public static string GetBundleVersion() => TrackedBundleVersion.Current.version;

    /// <summary>32 upper-case hexadecimal digits. Not for security.</summary>
    [PublicAPI]
    public static string CalculateMD5Hash(string text) =>
        Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(text)));
}
