/*
 * Passes the panel's inputs straight to the client's network conditions, while a routine started
 * on enabling rewrites the round trip text once a second.
 */
namespace Marchwyn.Network;

/// <summary>Debug panel that simulates lag, jitter and packet loss.</summary>
public sealed class NetworkSimUI : Component
{
    public Text RoundTripText { get; set; }

    /// <summary>Lag, jitter and loss.</summary>
    public SceneObject Sliders { get; set; }

    private static NetworkConditions Conditions => Multiplayer.Client.Conditions;

    /// <summary>
    /// Switching off only disables the simulation and hides the sliders; the lag, jitter and loss
    /// set before stay in the conditions.
    /// </summary>
    public void ActionSwitch(bool isOn)
    {
        Conditions.IsEnabled = isOn;
        Sliders.SetActive(isOn);
    }

    /// <summary>
    /// The cast drops the fraction, so 99.9 becomes 99.
    /// </summary>
    public void ActionSetLag(float milliseconds) => Conditions.LagMilliseconds = (int)milliseconds;

    public void ActionSetJitter(float milliseconds) => Conditions.JitterMilliseconds = (int)milliseconds;

    public void ActionSetLoss(float percent) => Conditions.LossPercent = (int)percent;

    protected override void Enabled() => StartRoutine(Refresh());

    private IEnumerator<Wait> Refresh()
    {
        while (true)
        {
            var statistics = Multiplayer.Client.Statistics;
            // The widths pad on the left, so 85 takes four places.
            RoundTripText.Value = $"Rtt:{statistics.RoundTripMilliseconds, 4} +/-{statistics.RoundTripVariance, 3}";
            yield return Wait.Seconds(1);
        }
    }
}
