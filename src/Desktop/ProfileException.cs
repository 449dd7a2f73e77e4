namespace Marchwyn.Desktop;

/// <summary>The player's folder can't be used; the message is written for the player.</summary>
internal sealed class ProfileException(string message, Exception? cause = null) : Exception(message, cause);
