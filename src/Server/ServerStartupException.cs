namespace Marchwyn.Server;

using System.Text.Json;

/// <summary>A problem that prevents the server from starting; only its message is shown to the operator.</summary>
public sealed class ServerStartupException(string message) : Exception(message)
{
    /// <summary>Whether a file that the operator has written or named can cause this: it is not there, or not JSON.</summary>
    internal static bool IsFilesFault(Exception exception) =>
        exception
            is IOException
                or UnauthorizedAccessException
                or InvalidDataException
                or FormatException
                or JsonException;

    internal static ServerStartupException ForFile(string path, Exception fault)
    {
        var cause = fault.GetBaseException();
        // the error for a duplicate property has no line number
        string line = cause is JsonException { LineNumber: { } number } ? $":{number + 1}" : "";
        return new ServerStartupException($"{path}{line}: {cause.Message.Split(" LineNumber:")[0]}");
    }
}
