/*
 * Slides in a panel with the winner's name and picture when the player arrives from a match that
 * was not cancelled, and slides it out after DisplaySeconds. Coming from the main screen, the
 * panel stays hidden.
 */
namespace Marchwyn.UI;

/// <summary>Briefly shows the winner after a round.</summary>
public sealed class GuiPlayerOfTheMatch : Component
{
    private const float DisplaySeconds = 3;

    public Text TextPlayerName { get; set; }
    public Image ImagePlayerAvatar { get; set; }

    /// <summary>The visible part of the panel.</summary>
    public SceneObject GoButtonPlayerOfTheMatch { get; set; }

    /// <summary>
    /// ActionMoveInOut serves both directions, so the check for visibility keeps a second call from
    /// sliding the panel in again.
    /// </summary>
    public void HidePlayerOfTheMatch()
    {
        if (Get<UITweenFrame>() is { IsVisible: true } frame)
            frame.ActionMoveInOut();
    }

    protected override void Enabled()
    {
        var match = GameController.Instance;
        bool isAfterMatch =
            MainUIController.Instance.PreviousGameScreen != GameScreen.MainScreen && !match.GameCanceled;
        GoButtonPlayerOfTheMatch.SetActive(isAfterMatch);
        if (!isAfterMatch)
            return;
        if (match.PlayerOfTheMatch is { } winner)
        {
            TextPlayerName.Value = winner.Nickname;
            StartRoutine(
                Helpers.LoadImage(
                    ImagePlayerAvatar,
                    SocialLoginController.GetPictureUrl(winner),
                    PlayerPortraits.Find(PlayerPortraits.Choose(winner))
                )
            );
        }
        // Without a UITweenFrame there is nothing to slide, and the panel stays without a timer.
        if (Get<UITweenFrame>() is not { } frame)
            return;
        frame.ActionMoveInOut();
        CallLater(nameof(HidePlayerOfTheMatch), DisplaySeconds);
    }
}
