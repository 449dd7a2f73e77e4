/*
 * Ends the game by a quit request to the current world; QuitGame saves first, so progress is
 * written before the request.
 */
namespace Marchwyn.Core;

public sealed class ExitController : Component
{
    public static ExitController Instance { get; private set; }

    public void QuitGame()
    {
        SaveController.Instance.Save();
        Quit();
    }

    /// <summary>Without saving.</summary>
    public void Quit() => World.Current.RequestQuit();

    protected override void Created() => Instance = this;
}
