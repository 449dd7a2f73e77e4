namespace Marchwyn.Server;

/// <summary>A problem that prevents the server from starting; only its message is shown to the operator.</summary>
public sealed class ServerStartupException(string message) : Exception(message);
