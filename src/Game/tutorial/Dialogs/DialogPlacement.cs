namespace Marchwyn.Tutorial;

/// <summary>Moves the dialog box out of the way of what a dialog speaks of. The pivot is the box's centre.</summary>
public sealed class DialogPlacement : Component
{
    private Vector2 homePosition;
    private Vector2 homeSize;

    public SceneObject Portraits { get; set; }

    /// <summary>The dialogs that leave the lower half of the screen free.</summary>
    public List<int> TopDialogs { get; set; } = [];

    /// <summary>The dialogs that leave the right skill button free.</summary>
    public List<int> LeftDialogs { get; set; } = [];

    /// <summary>The dialogs that leave the left skill button free.</summary>
    public List<int> RightDialogs { get; set; } = [];

    /// <summary>The distance of the box's centre from the top, where only a smaller portrait has room.</summary>
    public float TopDistance { get; set; } = 240;
    public float TopPortraitScale { get; set; } = 0.68f;

    /// <summary>The distance of the box's centre from its side of the screen, and its width there.</summary>
    public float SideDistance { get; set; } = 760;
    public float SideWidth { get; set; } = 1440;

    public void Place(int dialogIndex)
    {
        var rect = Object.Rect;
        bool isTop = TopDialogs.Contains(dialogIndex);
        bool isLeft = LeftDialogs.Contains(dialogIndex);
        bool isRight = RightDialogs.Contains(dialogIndex);
        (var anchor, rect.At) =
            isTop ? (new Vector2(0.5f, 1), homePosition with { Y = -TopDistance })
            : isLeft ? (Vector2.Zero, homePosition with { X = SideDistance })
            : isRight ? (Vector2.UnitX, homePosition with { X = -SideDistance })
            : (new Vector2(0.5f, 0), homePosition);
        rect.Anchor = new Anchor(anchor, anchor);
        rect.Size = isLeft || isRight ? homeSize with { X = SideWidth } : homeSize;
        Portraits.LocalScale = new Vector3(isTop ? TopPortraitScale : 1);
    }

    protected override void Created() => (homePosition, homeSize) = (Object.Rect.At, Object.Rect.Size);
}
