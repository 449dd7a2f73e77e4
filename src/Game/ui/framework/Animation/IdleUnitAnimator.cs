namespace Marchwyn.UI;

/// <summary>Shows a unit in a widget, idling and playing a random animation now and then.</summary>
public sealed class IdleUnitAnimator : Component
{
    /// <summary>The name of the unit's puppet.</summary>
    public string Unit { get; set; } = "soldier";

    /// <summary>The animations played between idles.</summary>
    public List<string> Animations { get; set; } = [.. BoidSpritePool.IdleNames.Skip(1), "collect"];

    protected override void Enabled() => StartRoutine(PlayAnimations());

    private IEnumerator<Wait> PlayAnimations()
    {
        var random = RandomNumbers.Shared;
        while (true)
        {
            Show("idle");
            yield return Wait.Seconds(random.Range(1.5f, 6f));
            Show(Animations[random.Range(0, Animations.Count)]);
            yield return Wait.Seconds(random.Range(1.2f, 2.4f));
        }
    }

    private void Show(string animation) =>
        Object.GetRequired<FlipBook>().Play(World.Current.Sprites.Frames(Unit, animation));
}
