namespace Marchwyn.Services;

/// <summary>Hands a text to other programs. On a desktop it goes to the clipboard.</summary>
public interface IShareService
{
    bool IsAvailable { get; }

    /// <param name="targetApp">The package of the app that should get it; empty leaves the choice to the player.</param>
    /// <returns>Whether the text was handed over.</returns>
    bool Share(string title, string text, string targetApp);
}
