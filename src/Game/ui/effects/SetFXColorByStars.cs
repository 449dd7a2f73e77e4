/*
 * Goes through the particle systems under its object when a caller passes the stars, and sets each
 * tint.
 */
namespace Marchwyn.UI;

/// <summary>Tints a skill card's particles by its stars.</summary>
public sealed class SetFXColorByStars : Component
{
    private const float GlowAlpha = 0.5f;

    public Color BronzeColor { get; set; }
    public Color SilverColor { get; set; }
    public Color GoldColor { get; set; }
    public Color EpicColor { get; set; }

    public void SetFXColor(int stars)
    {
        foreach (var particles in Object.GetAllInChildren<ParticleSystem>())
        {
            // Other star counts keep the tint.
            particles.Tint = stars switch
            {
                1 => BronzeColor,
                2 => SilverColor,
                3 => GoldColor,
                4 => EpicColor,
                _ => particles.Tint,
            };
            // Comes after the tint, whose alpha it replaces; the name must be exactly Glow.
            if (particles.Name == "Glow")
                particles.Tint = particles.Tint.WithAlpha(GlowAlpha);
        }
    }
}
