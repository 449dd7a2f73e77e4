namespace Marchwyn.UI;

/// <summary>Loading and removing the HUD, a scene that each match loads again.</summary>
public sealed partial class GUIController
{
    private const string GameUITag = "GameScreen";

    public delegate void OnGameUILoadedHandler();

    public static event OnGameUILoadedHandler? OnGameUILoaded;

    private SceneObject? panelGameUI;
    private SceneLoad? gameUILoad;

    /// <summary>Loads the HUD; concurrent calls share one load.</summary>
    public IEnumerator<Wait> LoadSceneAndInitScreen(string sceneName, bool afterRespawn)
    {
        if (panelGameUI.Exists())
            yield break;
        var load = gameUILoad ??= Scenes.Load(sceneName);
        yield return Wait.For(load);
        // another call has attached the HUD, or the match was left meanwhile
        if (gameUILoad != load)
            yield break;
        gameUILoad = null;
        OnGameUILoaded?.Invoke();
        panelGameUI = SceneScreen.Attach(GameUITag, Object.Parent!); // the controller is a child of a canvas
        if (panelGameUI is null)
            yield break;
        if (TutorialController.Instance.IsInScriptedMatch)
            panelGameUI.GetRequired<GuiGame>().InitButtons(true);
        else if (TutorialStep >= TutorialSteps.FirstRegularMatch)
            panelGameUI.GetRequired<GuiGame>().InitButtons(afterRespawn);
    }

    public void ShowGameUI(bool showGameUI, bool afterRespawn)
    {
        if (!showGameUI)
            RemoveGameUI();
        else if (!panelGameUI.Exists())
            StartRoutine(LoadSceneAndInitScreen(SceneNames.GameUI, afterRespawn));
        else
        {
            panelGameUI.SetActive(true);
            panelGameUI.GetRequired<GuiGame>().InitButtons(afterRespawn);
        }
    }

    private void RemoveGameUI()
    {
        SceneScreen.Detach(panelGameUI, SceneNames.GameUI);
        panelGameUI = null;
        // a load cannot be aborted, and this controller's own routines stop with its panels
        if (gameUILoad is { } abandoned)
            MainUIController.Instance.StartRoutine(UnloadWhenLoaded(abandoned));
        gameUILoad = null;
    }

    private static IEnumerator<Wait> UnloadWhenLoaded(SceneLoad load)
    {
        yield return Wait.For(load);
        Scenes.Unload(SceneNames.GameUI);
    }
}
