/*
 * Tints the ring through Show, where the mixed colour, an alpha and the sub-swarm state meet.
 * MixColor changes the colour and keeps the ring's present alpha, while the flicker changes just
 * the alpha, so both can run together. While flicker is not null it owns the alpha, and
 * SetSwarmAlpha merely stores its value.
 */
namespace Marchwyn.UI;

using static Marchwyn.SwarmLogic.SwarmController;

public sealed partial class SwarmBottom
{
    private const float FlickerStartSeconds = 0.1f;
    private const float HiddenAlpha = 0.2f;
    private const float ColorSeconds = 0.3f;

    private Tween? flicker;
    private NumberTween? flickerLoop;
    private SubSwarmState subSwarmState = SubSwarmState.Normal;
    private Color swarmColor;
    private float swarmAlpha = 1;
    private bool isInitColor;
    private Color lastColor;
    private Color nextColor;
    private NumberTween? colorTween;

    /// <summary>The seconds of half a flicker cycle, and the flicker's lowest alpha.</summary>
    public float FlickerSpeed { get; set; } = 0.3f;
    public float FlickerEndAlpha { get; set; } = 0.25f;

    /// <summary>The ring changes its colour gradually, as the soldiers do.</summary>
    public void SetSwarmBottomColor(Color color)
    {
        color = ArmyColors.OnRing(color, ParentSwarm.IsPlayerSwarm() && ParentSwarm.IsMine());
        if (color != nextColor)
        {
            (lastColor, nextColor) = (isInitColor ? swarmColor : color, color);
            (colorTween ??= new NumberTween(this, MixColor)).Play(0, 1, ColorSeconds);
            MixColor(0);
        }
        isInitColor = true;
        // An invincible state set before the first colour started no flicker, so the stored state
        // is applied again.
        SetSubSwarmState(subSwarmState);
    }

    public void SetSwarmAlpha(float alpha)
    {
        swarmAlpha = alpha;
        if (flicker is null)
            Show(alpha);
    }

    [PublicAPI]
    public void HideSwarm() => SetSwarmAlpha(HiddenAlpha);

    [PublicAPI]
    public void ShowSwarm() => SetSwarmAlpha(1);

    /// <summary>The ring flickers while the swarm is invincible.</summary>
    public void SetSubSwarmState(SubSwarmState subSwarmState)
    {
        this.subSwarmState = subSwarmState;
        if (subSwarmState is SubSwarmState.Invincible or SubSwarmState.PowerStar)
        {
            // A running flicker is left alone, or repeated calls would keep restarting it.
            if (isInitColor && flicker is not { IsDone: false })
                flicker = Tweens.Number(swarmAlpha, 1, FlickerStartSeconds, Show, this).OnEnd(Flicker);
        }
        else if (flicker is not null)
        {
            flicker.Stop();
            flicker = null;
            swarmAlpha = ParentSwarm.IsOutOfSight ? 0 : 1;
            Show(swarmAlpha);
        }
    }

    private void MixColor(float progress)
    {
        swarmColor = Color.Lerp(lastColor, nextColor, progress);
        Show(Ring.Color.A);
    }

    private void Flicker()
    {
        flickerLoop ??= new NumberTween(this, Show);
        // The loop takes the place of the lead-in tween in flicker, so stopping that field ends
        // either stage. By default, 1 to 0.25 and back takes 0.6 seconds.
        flicker = flickerLoop.Play(1, FlickerEndAlpha, FlickerSpeed).Loop(pingPong: true);
    }

    private void Show(float alpha) =>
        Ring.Color = (subSwarmState == SubSwarmState.PowerStar ? Color.White : swarmColor).WithAlpha(alpha);
}
