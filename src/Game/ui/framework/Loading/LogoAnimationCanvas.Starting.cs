namespace Marchwyn.UI;

/// <summary>What the whole game needs is loaded behind a bar.</summary>
public sealed partial class LogoAnimationCanvas
{
    private const float BarSecondsAfterwards = 1.5f;

    /// <summary>Runs on through a pause: the game could not begin without these scenes.</summary>
    public IEnumerator<Wait> LoadAdditionalScenes()
    {
        LoadingBar.SetActive(false);
        LoadingFillBarImage.Fill = 0;
        LoadingBar.SetActive(true);
        yield return StartRoutine(LoadScene(SceneNames.Additional, 0, 0.4f));
        bool isInTutorial = TutorialController.Instance.IsInTutorial;
        if (isInTutorial)
            AnalyticsController.Instance.LogEvent("additionalSceneLoaded");
        yield return StartRoutine(LoadScene(SceneNames.Pools, 0.4f, 0.5f));
        if (!isInTutorial)
        {
            CallLater(nameof(ResetAppLoadingAnimation), BarSecondsAfterwards);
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

    /// <summary>The tutorial's first match goes on filling the bar.</summary>
    public void ResetAppLoadingAnimation()
    {
        if (!TutorialController.Instance.IsInTutorial)
            LoadingBar.SetActive(false);
    }
}
