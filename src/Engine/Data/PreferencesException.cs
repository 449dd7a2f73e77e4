namespace Marchwyn.Engine.Data;

/// <summary>The player's values are there, but can't be used; the message is written for the player.</summary>
public sealed class PreferencesException(string message, Exception? cause = null) : Exception(message, cause);
