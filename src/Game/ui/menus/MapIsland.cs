namespace Marchwyn.UI;

/// <summary>An island on the map: its stage's sprite and number, or fog while it is locked.</summary>
public sealed class MapIsland : Component
{
    private int stage;
    private bool isLocked;
    private bool isCreated;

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

    /// <summary>Shown while the island is unlocked.</summary>
    public SceneObject Open { get; set; }

    /// <summary>Shown while the island is locked.</summary>
    public SceneObject Fog { get; set; }

    protected override void Created()
    {
        isCreated = true;
        Show();
    }

    private void Show()
    {
        if (!isCreated)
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
