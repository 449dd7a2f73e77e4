namespace Marchwyn.UI;

/// <summary>A line for what happens outside the window: where a shared text went, or that a login has failed.</summary>
public sealed class UISocialNotice : Component
{
    public SceneObject Line { get; set; }
    public Text Label { get; set; }
    public float Seconds { get; set; } = 4;

    protected override void Enabled()
    {
        ShareController.OnShared += HandleOnShared;
        SocialLoginController.OnLoginFailed += HandleOnLoginFailed;
    }

    protected override void Disabled()
    {
        ShareController.OnShared -= HandleOnShared;
        SocialLoginController.OnLoginFailed -= HandleOnLoginFailed;
    }

    private void HandleOnShared(bool isShared) => Show(isShared ? "Social.Share.Copied" : "Social.Share.Failed");

    private void HandleOnLoginFailed(bool isCancelled)
    {
        // a login that the player has left behind may run out during a match
        if (!isCancelled && MainUIController.Instance.CurrentGameScreen != GameScreen.Battle)
            Show("SocialLogin.Failed");
    }

    private void Show(string term)
    {
        StopRoutines();
        Label.Term = term;
        StartRoutine(ShowLine());
    }

    private IEnumerator<Wait> ShowLine()
    {
        // a second notice pops the line up again
        Line.SetActive(false);
        Line.SetActive(true);
        yield return Wait.Seconds(Seconds);
        Line.SetActive(false);
    }
}
