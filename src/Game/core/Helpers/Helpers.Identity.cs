namespace Marchwyn.Core;

using System.Security.Cryptography;
using System.Text;

public static partial class Helpers
{
    /// <summary>This installation's id. It stays on this device: others know the player by the id of the rooms service.</summary>
    public static string GetUniqueID()
    {
        const string Key = "MaskedUdidHash";
        string id = Preferences.GetText(Key);
        if (id.Length == 0)
        {
            id = Guid.NewGuid().ToString();
            Preferences.Set(Key, id);
            Preferences.Flush();
        }
        return id;
    }

    public static string GetBundleVersion() => TrackedBundleVersion.Current.version;

    /// <summary>32 upper-case digits. Good for telling things apart, not for keeping secrets.</summary>
    public static string CalculateMD5Hash(string text) =>
        Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(text)));
}
