namespace Marchwyn.UI;

/// <summary>Briefly shows the name of an enemy that the player has defeated.</summary>
public sealed class SetKilledByName : Component
{
    private const float ShownSeconds = 2.2f;

    public delegate void OnSkippedKillScreenHandler();

    public static event OnSkippedKillScreenHandler? OnSkippedKillScreen;

    public Text TextKilledPlayerName { get; set; }

    public void InitKilledPlayer(string playerName)
    {
        CancelCalls(nameof(Deaktivate));
        TextKilledPlayerName.Value = Helpers.GetPlayerNameWithoutId(playerName) ?? "";
        Get<Animator>()?.SetTrigger("StartWin");
        CallLater(nameof(Deaktivate), ShownSeconds);
    }

    /// <summary>Closes the banner on the next tap.</summary>
    [PublicAPI]
    public IEnumerator<Wait> CheckToSkipScreen()
    {
        while (!World.Current.Input.WasPressed)
            yield return Wait.NextFrame;
        StopAndDeactivate();
    }

    public void StopAndDeactivate()
    {
        OnSkippedKillScreen?.Invoke();
        Deaktivate();
    }

    public void Deaktivate()
    {
        StopRoutines();
        Object.SetActive(false);
    }
}
