namespace Marchwyn.Engine.Data;

/// <summary>The player's values are there, but can't be read; the message is written for the player.</summary>
public sealed class PreferencesException(string message, Exception cause) : Exception(message, cause);
