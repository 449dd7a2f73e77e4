namespace Marchwyn.UI;

/// <summary>Marks the object of the in-battle panels, which outlives the matches.</summary>
public sealed class GameUIController : Component
{
    public static GameUIController Instance { get; private set; }

    protected override void Created() => Instance = this;
}
