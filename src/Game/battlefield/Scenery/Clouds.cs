namespace Marchwyn.Environment;

/// <summary>A drifting cloud's shadow. It covers much of the screen, so it is drawn only at the highest quality.</summary>
public sealed class Clouds : Component
{
    public Renderer Rend { get; set; }

    protected override void Enabled() =>
        Rend.IsEnabled = OptionController.Instance.CurrentQuality == Enums.Quality.High;
}
