namespace Marchwyn.UI;

/// <summary>Shows a unit in a widget, idling and playing a random animation now and then.</summary>
public sealed class IdleUnitAnimator : Component
{
    /// <summary>The name of the unit's puppet.</summary>
    public string Unit { get; set; } = "soldier";

    /// <summary>The animation that the unit returns to.</summary>
    public string Idle { get; set; } = "idle";

    /// <summary>The animations played between idles. The last one is also the unit's greeting.</summary>
    public List<string> Animations { get; set; } = [.. BoidSpritePool.IdleNames.Skip(1), "collect"];

    /// <summary>Switches to another unit's puppet.</summary>
    public void ShowUnit(string unit)
    {
        Unit = unit;
        Perform(Idle);
        // a large frame takes longer to bake than it is shown, so a first performance would stand still
        var upcoming = Object.GetRequired<Image>().Upcoming;
        upcoming.Clear();
        foreach (var frame in Animations.SelectMany(animation => World.Current.Sprites.Frames(unit, animation)))
            upcoming.Enqueue(frame);
    }

    public void Greet() => Perform(Animations[^1]);

    /// <summary>Plays an animation now, and idles afterwards.</summary>
    public void Perform(string animation)
    {
        StopRoutines();
        StartRoutine(PlayAnimations(animation));
    }

    protected override void Enabled() => Perform(Idle);

    private IEnumerator<Wait> PlayAnimations(string animation)
    {
        var random = RandomNumbers.Shared;
        var flipBook = Object.GetRequired<FlipBook>();
        while (true)
        {
            flipBook.Play(World.Current.Sprites.Frames(Unit, animation));
            // whole loops only: all animations begin and end in the rest pose
            int loops = animation == Idle ? random.Range(2, 6) : 1;
            yield return Wait.Seconds(loops * flipBook.Frames.Count * flipBook.FrameSeconds);
            animation = animation == Idle ? Animations[random.Range(0, Animations.Count)] : Idle;
        }
    }
}
