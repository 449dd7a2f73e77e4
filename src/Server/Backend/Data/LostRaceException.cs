namespace Marchwyn.Server.Backend.Data;

/// <summary>Another request changed what this one had read. Its transaction is rolled back, and it runs again.</summary>
internal sealed class LostRaceException : Exception
{
    public static void ThrowIfNone(int changedRows)
    {
        if (changedRows == 0)
            throw new LostRaceException();
    }
}
