namespace Marchwyn.SwarmLogic;

/// <summary>
/// A glass dome over a swarm that can't be harmed, whatever protects it. It blinks before its time is up, and breaks
/// when the protection ends.
/// </summary>
public sealed class ProtectionDome : Renderer
{
    private const float AppearSeconds = 0.25f;
    private const float BreakSeconds = 0.45f;
    private const float BlinkSeconds = 2;
    private const float BlinksPerSecond = 3;

    /// <summary>How far the top is above the soldiers at the ring's far edge, in world units.</summary>
    private const float Headroom = 4.5f;

    /// <summary>How far the pieces fly.</summary>
    private const float BreakDistance = 5;
    private const int StepsPerPiece = 8;

    /// <summary>Where the light falls on the glass, in steps of the circle.</summary>
    private static readonly (int First, int End)[] Glints = [(28, 38), (40, 42)];

    private Color color;
    private float age;
    private float breaking;

    public SwarmController Swarm { get; set; }
    public RingRenderer Ring { get; set; }
    public Sprite Band { get; set; }
    public Sprite Glint { get; set; }

    // by what protects the swarm
    public Color ShieldColor { get; set; }
    public Color EpicShieldColor { get; set; }
    public Color HeroColor { get; set; }

    /// <summary>The hero's shield also hurts those who touch it.</summary>
    public Color BurningColor { get; set; }
    public Color RespawnColor { get; set; }

    protected override float BoundsRadius => Ring.CrowdSize + Headroom + BreakDistance;

    protected override void Enabled() => age = breaking = 0;

    protected override void Frame()
    {
        if (FindColor() is { } current)
        {
            (color, breaking) = (current, 0);
            age += Time.Delta;
        }
        else if (age > 0)
        {
            breaking += Time.Delta / BreakSeconds;
            if (breaking >= 1)
                age = breaking = 0;
        }
    }

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (age <= 0 || !view.AreReady(Band, Glint) || Swarm.IsOutOfSight)
            return;
        var center = view.ToPixels(Ring.Object.Position);
        var right = view.ToPixelDirection(Vector3.UnitX);
        var front = view.ToPixelDirection(Vector3.UnitZ);
        float size = Ring.CrowdSize * Ease.OutBack.Evaluate(Math.Min(age / AppearSeconds, 1));
        var top = front * (1 + Headroom / (Ring.CrowdSize * CameraController.Foreshortening));
        float alpha = GetAlpha();
        uint glass = color.WithAlpha(alpha).Premultiplied();
        for (int first = 0; first < BentStrip.FullCircle; first += StepsPerPiece)
        {
            var up = first < BentStrip.FullCircle / 2 ? top : front;
            int end = first + StepsPerPiece;
            var middle = center;
            if (breaking > 0)
            {
                var away = Helpers.PolarToCart((first + end) * MathF.PI / BentStrip.FullCircle, 1);
                middle += (right * away.X + up * away.Y) * (BreakDistance * breaking);
                end -= 2;
            }
            BentStrip.Draw(list, Band, size, middle, right, up, glass, first, end);
        }
        if (breaking > 0)
            return;
        uint light = Color.White.WithAlpha(alpha).Premultiplied();
        foreach (var (first, end) in Glints)
            BentStrip.Draw(list, Glint, size * 0.9f, center, right, top, light, first, end);
    }

    private float GetAlpha()
    {
        if (breaking > 0)
            return 1 - breaking;
        float left = Swarm.IsInvincible() ? Swarm.ProtectionSecondsLeft : BlinkSeconds;
        return left >= BlinkSeconds ? 1 : 0.6f + 0.4f * MathF.Cos(left * BlinksPerSecond * MathF.Tau);
    }

    private Color? FindColor()
    {
        if (Swarm.IsInvincibleWithProtectiveShield)
            return Swarm.ParentGroup?.HeroSkillData?.Damage > 0 ? BurningColor : HeroColor;
        if (Swarm.IsProtected)
            return RespawnColor;
        if (!Swarm.IsAnyShieldActive())
            return null;
        return Swarm.HasEpicShields ? EpicShieldColor : ShieldColor;
    }
}
