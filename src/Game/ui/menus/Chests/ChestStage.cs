namespace Marchwyn.UI;

/// <summary>The chest of the opening screen as an actor: it drops in, strains at its lock, and bursts open.</summary>
public sealed class ChestStage : Component
{
    private const float DropHeight = 900;
    private const float DropSeconds = 0.42f;
    private const float SquashSeconds = 0.45f;
    private const float RattlePauseSeconds = 1.3f;
    private const float RattleSeconds = 0.45f;
    private const float QuakeSeconds = 0.3f;
    private static readonly Vector3 Squash = new(0.22f, -0.26f, 0);

    private Tween? quake;

    /// <summary>Holds both pictures; its pivot is on the ground.</summary>
    public SceneObject Body { get; set; }
    public Image ClosedImage { get; set; }
    public Image OpenImage { get; set; }

    /// <summary>They take the colour of the chest's kind.</summary>
    public List<Image> Lights { get; set; } = [];

    /// <summary>The palette of the lights.</summary>
    public SetColorOfChestFx Colors { get; set; }

    /// <summary>The first burst of light from inside the chest.</summary>
    public SceneObject Flash { get; set; }
    public SceneObject LandingFx { get; set; }
    public SceneObject RattleFx { get; set; }

    /// <summary>The light that shines out of the open chest.</summary>
    public SceneObject OpenFx { get; set; }

    public void Enter(Chest.ChestType chestType)
    {
        ClosedImage.Sprite = ChestPictures.Find(chestType);
        OpenImage.Sprite = ChestPictures.Find(chestType, isOpen: true);
        var color = Colors.GetColor(chestType) ?? Color.White;
        Lights.ForEach(light => light.Color = color.WithAlpha(light.Color.A));
        Rest();
        LandingFx.SetActive(false);
        OpenFx.SetActive(false);
        Flash.SetActive(false);
        StartRoutine(DropAndRattle());
    }

    public void BurstOpen()
    {
        Rest();
        OpenFx.SetActive(true);
        Flash.SetActive(true);
        Quake(18);
    }

    /// <summary>Shakes the whole stage by so many pixels.</summary>
    public void Quake(float strength)
    {
        quake?.Complete();
        quake = Object.ShakePosition(new Vector3(strength, strength, 0), QuakeSeconds, vibrato: 24);
    }

    private void Rest()
    {
        StopRoutines();
        Tweens.Stop(Body);
        Tweens.Stop(Body.Rect);
        Body.Rect.At = Vector2.Zero;
        Body.LocalScale = Vector3.One;
        Body.LocalAngles = Vector3.Zero;
        RattleFx.SetActive(false);
    }

    private IEnumerator<Wait> DropAndRattle()
    {
        Body.Rect.At = new Vector2(0, DropHeight);
        yield return Wait.For(Body.Rect.MoveAxisTo(1, 0, DropSeconds).Ease(Ease.InQuad));
        LandingFx.SetActive(true);
        Body.PunchScale(Squash, SquashSeconds, vibrato: 6, elasticity: 0.5f);
        Quake(14);
        while (true)
        {
            yield return Wait.Seconds(RattlePauseSeconds);
            RattleFx.SetActive(false);
            RattleFx.SetActive(true);
            Body.PunchRotation(new Vector3(0, 0, 6), RattleSeconds, vibrato: 16);
            Body.PunchPosition(new Vector3(0, 30, 0), RattleSeconds, vibrato: 7, elasticity: 0);
        }
    }
}
