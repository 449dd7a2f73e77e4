namespace Marchwyn.Services;

/// <summary>Values that can be changed remotely without a new tuning file.</summary>
public static class RemoteSettings
{
    private static JSONObject values = new();

    public static event Action? Updated;

    public static int GetInt(string name, int missing) => values.GetInt(name, missing);

    [PublicAPI]
    public static void Receive(JSONObject received)
    {
        values = received;
        Updated?.Invoke();
    }
}
