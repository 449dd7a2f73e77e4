namespace Marchwyn.UI;

/// <summary>An island on the sea map: the picture of its stage, with its number, or in fog while it is still locked.</summary>
public sealed class MapIsland : Component
{
    private int stage;
    private bool isLocked;
    private bool isMade;

    /// <summary>From 0, the village, to 9.</summary>
    public int Stage
    {
        get => stage;
        set
        {
            stage = value;
            Show();
        }
    }

    public bool IsLocked
    {
        get => isLocked;
        set
        {
            isLocked = value;
            Show();
        }
    }

    public Image Picture { get; set; }
    public Image Foam { get; set; }
    public Text Number { get; set; }

    /// <summary>Only seen while the island can be reached.</summary>
    public SceneObject Open { get; set; }

    /// <summary>Only seen while it can't.</summary>
    public SceneObject Fog { get; set; }

    protected override void Created()
    {
        isMade = true;
        Show();
    }

    private void Show()
    {
        if (!isMade)
            return;
        var sprites = World.Current.Sprites;
        Picture.Sprite = sprites.Find($"UI/Island_{stage}");
        Foam.Sprite = sprites.Find($"UI/Island_{stage}-foam");
        Number.Value = $"{stage}";
        Picture.Grey = isLocked ? 0.35f : 0;
        Picture.White = isLocked ? 0.3f : 0;
        Open.SetActive(!isLocked);
        Fog.SetActive(isLocked);
    }
}
