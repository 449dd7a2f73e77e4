namespace Marchwyn.UI;

/// <summary>A message from the makers that slides in from the screen's edge, with a link to a survey.</summary>
public sealed class GuiDeveloperMessage : Component
{
    private const float OutX = 100;
    private const float InX = -145;

    private bool isVisible;
    private Tween? slide;

    public Image InOutImage { get; set; }
    public Sprite? SpriteButtonOut { get; set; }
    public Sprite? SpriteButtonIn { get; set; }
    public Rect RectTransform { get; set; }

    private static string SurveyUrl =>
        Texts.Language.Name.Contains("German", StringComparison.Ordinal)
            ? ServiceSettings.Current.GermanSurveyUrl
            : ServiceSettings.Current.SurveyUrl;

    public void ActionMoveInOut()
    {
        if (isVisible)
            Slide(OutX, SetIsOut);
        else
            MoveIn();
    }

    public void ActionFeedback() => WebLinks.Open(WebLinks.Extend(SurveyUrl, $"userlevel={Level.PlayerLevel}"));

    public void MoveIn() => Slide(InX, SetIsIn);

    /// <summary>Starts the motion that draws attention to the panel.</summary>
    [PublicAPI]
    public void ShowFeedback() => Get<WidgetOscillator>()?.IsEnabled = true;

    public void SetIsIn() => (isVisible, InOutImage.Sprite) = (true, SpriteButtonOut);

    public void SetIsOut() => (isVisible, InOutImage.Sprite) = (false, SpriteButtonIn);

    // without a survey there is nothing to tell, and a newcomer is asked from his next start on
    protected override void Enabled() =>
        Object.SetActive(WebLinks.CanOpen(SurveyUrl) && TutorialController.Instance.IsLeagueTutorialFinished());

    protected override void Started() => CallLater(nameof(MoveIn), 4);

    private void Slide(float x, Action ended)
    {
        slide?.Stop();
        slide = RectTransform.MoveAxisTo(0, x, 0.85f, snapping: true).Ease(Ease.InOutBack).OnEnd(ended);
    }
}
