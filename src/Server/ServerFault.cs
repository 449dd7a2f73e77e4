namespace Marchwyn.Server;

/// <summary>Something that a person must mend before the server can start; its message is all that they need to read.</summary>
public sealed class ServerFault(string message) : Exception(message);
