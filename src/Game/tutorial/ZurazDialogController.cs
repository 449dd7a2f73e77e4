/*
 * Publishes the created component as Instance, through which other code can reach it without a
 * reference.
 */
namespace Marchwyn.Tutorial;

/// <summary>Character dialogs outside the tutorial.</summary>
public sealed class ZurazDialogController : Component
{
    public static ZurazDialogController Instance { get; private set; }

    public void ShowRatingStep1Dialog() { }

    protected override void Created() => Instance = this;
}
