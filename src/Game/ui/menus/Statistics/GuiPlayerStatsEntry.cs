/*
 * Fills one row with a title, a value and a button tinted by the state of the competition. The
 * overload for numbers formats its value, delegates to the one for text and then adjusts the tint.
 */
namespace Marchwyn.UI;

/// <summary>A row of the statistics table.</summary>
public sealed class GuiPlayerStatsEntry : Component
{
    /// <summary>Shown only on the row of the running competition.</summary>
    public SceneObject EnterCompetition { get; set; }
    public Image EnterCompetitionButton { get; set; }
    public Text? Title { get; set; }
    public Text? Value { get; set; }
    public Image? Icon { get; set; }

    public void ActionEnterCompetition() =>
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.EnterCompetition);

    public void Init(string titleText, string descriptionText, bool isCompetition, bool isValueReached)
    {
        // Title and Value are optional; without the widget nothing is assigned.
        Title?.Value = titleText;
        Value?.Value = descriptionText;
        EnterCompetition.SetActive(isCompetition);
        EnterCompetitionButton.Color =
            !isCompetition ? Color.White
            : isValueReached ? new Color(0.2f, 1, 0.2f)
            : new Color(1, 0.2f, 0.2f);
    }

    public void Init(string titleText, uint number, bool isCompetition, bool isValueReached)
    {
        // The format groups thousands by the game's culture and still prints 0 as a digit.
        Init(titleText, number.ToString("#,0", GameController.CultureInfo), isCompetition, isValueReached);
        // Replaces the brighter green or red that the call above has set, so it must follow it;
        // other rows stay white.
        if (isCompetition)
            EnterCompetitionButton.Color = isValueReached ? new Color(0.1f, 0.8f, 0.1f) : new Color(0.8f, 0.1f, 0.1f);
    }
}
