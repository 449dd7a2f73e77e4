namespace Marchwyn.UI;

/// <summary>The way into the game and into each match.</summary>
public sealed partial class LogoAnimationCanvas : Component
{
    public delegate void OnMatchCountdownStartedHandler();

    public static event OnMatchCountdownStartedHandler? OnMatchCountdownStarted;

    public delegate void OnMatchCountdownEndedHandler(bool afterRespawn);

    /// <summary>The match begins, or goes on after a respawn.</summary>
    public static event OnMatchCountdownEndedHandler? OnMatchCountdownEnded;

    public static LogoAnimationCanvas Instance { get; private set; }

    /// <summary>Loads what the whole game needs, behind a bar.</summary>
    public IEnumerator<Wait> LoadAdditionalScenes()
    {
        yield return Wait.For(Scenes.Load("Additional"));
        yield return Wait.For(Scenes.Load("InGamePools_Scene"));
    }

    /// <summary>Brings the player into the match as soon as room and island are there.</summary>
    public void StartLogoAnimationTimer() => StartRoutine(PlayTimer());

    public void GoToIdle()
    {
    }

    public void HideClouds()
    {
    }

    protected override void Created() => Instance = this;

    private static IEnumerator<Wait> PlayTimer()
    {
        OnMatchCountdownStarted?.Invoke();
        yield return Wait.Until(static () => UnitCreator.Instance.Exists() && SwarmsController.Instance.Exists(), 0.1f);
        UnitCreator.Instance.CreatePlayer();
        yield return Wait.Until(static () => SwarmGroupController.Instance.Exists(), 0.1f);
        MainUIController.Instance.OpenScreen(GameScreen.Battle);
        OnMatchCountdownEnded?.Invoke(false);
    }
}
