namespace Marchwyn.UI;

/// <summary>Plays a counter's arrival animation when its wallet gains.</summary>
public abstract class TopBarCurrencyTrigger : Component
{
    /// <summary>On these screens the gain is booked before its icons have flown to the counter.</summary>
    private static bool WaitsForFlight =>
        MainUIController.Instance.CurrentGameScreen is GameScreen.OpenChest or GameScreen.Shop;

    public void PlayStartGetAnimation() => Get<Animator>()?.SetTrigger("StartGet");

    protected void HandleOnBalanceChanged(int total, int newAmount, bool increase)
    {
        if (increase && WaitsForFlight)
            CallLater(nameof(PlayStartGetAnimation), 1);
        else if (increase)
            PlayStartGetAnimation();
    }
}
