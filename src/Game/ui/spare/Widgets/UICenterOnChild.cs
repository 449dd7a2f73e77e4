/*
 * Follows a drag by finding the child nearest to Center and sending it the OnCenterCall message.
 * While dragging, the message goes out only when the nearest child changes; on release it is sent
 * once more and the content glides into place.
 */
namespace Marchwyn.UI;

/// <summary>Snaps a scroll view so that the child nearest to a marker rests on it, and tells that child.</summary>
public sealed class UICenterOnChild : Component
{
    private const float SnapSeconds = 0.15f;

    private ScrollView scrollRect;
    private Rect? currentCenteredTransform;
    private Tween? snapTween;

    public Rect Center { get; set; }

    /// <summary>The method that is called on a child when it becomes the nearest.</summary>
    public string OnCenterCall { get; set; } = "OnCenter";

    private Rect ScrollContent => scrollRect.Content;

    public static Vector3 GetWidgetWorldPoint(Rect target) =>
        target.Object.ToWorld(new Vector3((target.Min + target.Max) / 2, 0));

    public static Vector3 GetWorldPointInWidget(Rect target, Vector3 worldPoint) => target.Object.ToLocal(worldPoint);

    /// <summary>
    /// Returns null for empty content. On a tie the earlier child wins, and squared distances
    /// suffice because they are only compared.
    /// </summary>
    public Rect? FindClosest()
    {
        SceneObject? closest = null;
        float least = float.MaxValue;
        for (int i = 0; i < ScrollContent.Object.ChildCount; i++)
        {
            var child = ScrollContent.Object.Child(i);
            float distance = Vector3.DistanceSquared(child.Position, Center.Object.Position);
            if (distance < least)
                (closest, least) = (child, distance);
        }
        return closest?.Rect;
    }

    public void CenterOn(Rect? target, bool snap, bool select)
    {
        if (target is null)
            return;
        if (snap)
        {
            // Both middles are converted into the content's space before subtracting. A marker at
            // 300 and a target at 100 give a shift of 200.
            var shift =
                GetWorldPointInWidget(ScrollContent, GetWidgetWorldPoint(Center))
                - GetWorldPointInWidget(ScrollContent, GetWidgetWorldPoint(target));
            // An axis that the view doesn't scroll gets no shift.
            var allowed = new Vector2(scrollRect.IsHorizontal ? shift.X : 0, scrollRect.IsVertical ? shift.Y : 0);
            // Stops the view's own motion and an earlier snap, so neither competes with the new
            // tween.
            scrollRect.Stop();
            snapTween?.Stop();
            snapTween = ScrollContent.MoveTo(ScrollContent.At + allowed, SnapSeconds);
        }
        if (select)
            target.Object.Send(OnCenterCall);
    }

    protected override void Created() => scrollRect = Object.GetRequired<ScrollView>();

    /// <summary>
    /// A new drag takes over from a snap still in progress.
    /// </summary>
    protected override void DragBegan(PointerEvent touch) => snapTween?.Stop();

    protected override void Dragged(PointerEvent touch)
    {
        var closest = FindClosest();
        if (closest != currentCenteredTransform)
            CenterOn(currentCenteredTransform = closest, snap: false, select: true);
    }

    protected override void DragEnded(PointerEvent touch) =>
        CenterOn(currentCenteredTransform = FindClosest(), snap: true, select: true);
}
