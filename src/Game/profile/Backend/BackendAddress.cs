namespace Marchwyn.Profile;

public static class BackendAddress
{
    public static string GetKey(string key) => key;
}
