namespace Marchwyn.UI;

/// <summary>Loading the shared scenes at app start.</summary>
public sealed partial class LogoAnimationCanvas
{
    private const float HideBarDelaySeconds = 1.5f;

    /// <summary>Continues through a pause: the game cannot start without these scenes.</summary>
    public IEnumerator<Wait> LoadAdditionalScenes()
    {
        LoadingBar.SetActive(false);
        LoadingFillBarImage.Fill = 0;
        LoadingBar.SetActive(true);
        yield return StartRoutine(LoadScene(SceneNames.Additional, 0, 0.4f));
        bool isInTutorial = TutorialController.Instance.IsInTutorial;
        if (isInTutorial)
            AnalyticsController.Instance.LogAnalyticsEvent("additionalSceneLoaded");
        yield return StartRoutine(LoadScene(SceneNames.Pools, 0.4f, 0.5f));
        if (!isInTutorial)
        {
            CallLater(nameof(ResetAppLoadingAnimation), HideBarDelaySeconds);
            yield break;
        }
        yield return StartRoutine(LoadScene(SceneNames.Dialog, 0.5f, 0.6f));
        ResetAppLoadingAnimation();
    }

    /// <summary>Loads a scene while the bar fills from one value to the other.</summary>
    public IEnumerator<Wait> LoadScene(string sceneName, float fillBarStartValue, float fillBarEndValue)
    {
        var load = Scenes.Load(sceneName);
        while (!load.IsDone)
        {
            LoadingFillBarImage.Fill = float.Lerp(fillBarStartValue, fillBarEndValue, load.Progress);
            yield return Wait.NextFrame;
        }
        LoadingFillBarImage.Fill = fillBarEndValue;
    }

    /// <summary>Hides the bar, except in the tutorial, whose first match keeps using it.</summary>
    public void ResetAppLoadingAnimation()
    {
        if (!TutorialController.Instance.IsInTutorial)
            LoadingBar.SetActive(false);
    }
}
