/*
 * Plays lightning on one image in an endless loop of random waits, strikes and fades. Created
 * stores the image's resting place, Enabled hides the image and starts the loop, and Disabled
 * lowers the flag that the loop checks before each round. The tween drives SetDissolve, which
 * turns a dissolve amount into the image's fill.
 */
namespace Marchwyn.UI;

/// <summary>Lets lightning strike an island of the map now and then.</summary>
public sealed class UIRoadMapIslandLighting : Component
{
    /// <summary>
    /// Above 1 the fill is clamped to 0, so a strike stays unseen until the amount falls from 1.5
    /// to below 1.
    /// </summary>
    private const float Dissolved = 1.5f;

    private NumberTween dissolve;
    private bool isAnimateLighting;
    private Vector2 oldPosition;
    private Vector3 oldAngles;

    public Image LightningImage { get; set; }

    /// <summary>How far a strike may be from the image's place, in pixels.</summary>
    public float Scatter { get; set; } = 10;

    public IEnumerator<Wait> AnimateLighting()
    {
        var random = RandomNumbers.Shared;
        while (isAnimateLighting)
        {
            yield return Wait.Seconds(random.Range(1f, 7f));
            // Counted from the stored place, not the last strike, so the image can't drift away.
            LightningImage.Rect.At = oldPosition + new Vector2(random.Range(-Scatter, Scatter), 0);
            LightningImage.Object.LocalAngles = oldAngles + new Vector3(0, 0, random.Range(-45f, 45f));
            float strikeSeconds = random.Range(0.2f, 0.4f);
            float fadeSeconds = random.Range(0.1f, 0.2f);
            dissolve.Play(Dissolved, 0, strikeSeconds).Ease(Ease.OutQuint);
            yield return Wait.Seconds(strikeSeconds);
            dissolve.Play(0, Dissolved, fadeSeconds).Ease(Ease.InQuint);
            // Strike and this wait make one second together. The 0.6 to 0.8 seconds left outlast
            // the fade, so the image is hidden before it moves again.
            yield return Wait.Seconds(1 - strikeSeconds);
        }
    }

    protected override void Created()
    {
        (oldPosition, oldAngles) = (LightningImage.Rect.At, LightningImage.Object.LocalAngles);
        dissolve = new NumberTween(this, SetDissolve);
    }

    protected override void Enabled()
    {
        dissolve.Stop();
        SetDissolve(Dissolved);
        isAnimateLighting = true;
        StartRoutine(AnimateLighting());
    }

    protected override void Disabled() => isAnimateLighting = false;

    private void SetDissolve(float amount) => LightningImage.Fill = Math.Clamp(1 - amount, 0, 1);
}
