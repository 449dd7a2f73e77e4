namespace Marchwyn.UI;

/// <summary>A copy of a broken card's button that glows and burns away, towards its side of the screen.</summary>
public sealed class DissolveSkillButton : Component
{
    private List<Image> images = [];

    public Image ButtonImage { get; set; }
    public Image ButtonFrameImage { get; set; }

    /// <summary>The sparks; the dissolve lasts as long as they are emitted.</summary>
    public ParticleSystem ParticleSystem { get; set; }

    public void SetSkillImage(Sprite? sprite) => ButtonImage.Sprite = sprite;

    public void SetSkillFrameImage(Sprite? sprite) => ButtonFrameImage.Sprite = sprite;

    public List<Image> GetImages() => images = Object.GetAllInChildren<Image>(includeInactive: true);

    public void StartDissolveAnimation(bool isLeft)
    {
        foreach (var image in GetImages())
            image.FillFrom = isLeft ? FillFrom.Left : FillFrom.Right;
        SetDissolve(0);
        Tweens.Stop(this);
        Tweens.Number(0, 1, ParticleSystem.Seconds, SetDissolve, this);
    }

    [PublicAPI]
    public void TestAnimationLeft() => Preview(isLeft: true);

    [PublicAPI]
    public void TestAnimationRight() => Preview(isLeft: false);

    private void Preview(bool isLeft)
    {
        Object.SetActive(true);
        StartDissolveAnimation(isLeft);
    }

    /// <summary>0 shows the images whole, 1 shows nothing.</summary>
    private void SetDissolve(float amount)
    {
        foreach (var image in images)
        {
            image.White = amount;
            image.Fill = 1 - amount * amount * amount;
            image.Color = Color.White.WithAlpha(1 - amount * amount);
        }
    }
}
