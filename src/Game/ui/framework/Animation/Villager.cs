namespace Marchwyn.UI;

/// <summary>A small figure among the widgets that stands about and now and then does something to pass the time.</summary>
public sealed class Villager : Component
{
    /// <summary>The unit whose pictures it shows.</summary>
    public string Unit { get; set; } = "soldier";

    /// <summary>The animations among which it chooses.</summary>
    public List<string> Pastimes { get; set; } =
    ["idleTapFoot", "idlePunchAir", "idleShowMuscles", "idleBeatChest", "idleShout", "collect"];

    protected override void Enabled() => StartRoutine(PassTime());

    private IEnumerator<Wait> PassTime()
    {
        var random = RandomNumbers.Shared;
        while (true)
        {
            Show("idle");
            yield return Wait.Seconds(random.Range(1.5f, 6f));
            Show(Pastimes[random.Range(0, Pastimes.Count)]);
            yield return Wait.Seconds(random.Range(1.2f, 2.4f));
        }
    }

    private void Show(string animation) => Object.Need<FlipBook>().Play(World.Current.Sprites.Frames(Unit, animation));
}
