namespace Marchwyn.UI;

/// <summary>Hides an effect while it is scrolled out of its scroll view.</summary>
public sealed class ParticlesMask2d : Component
{
    private Rect? parentRectTransform;

    public SceneObject CullThisObject { get; set; }

    protected override void Created() => parentRectTransform = GetInParents<ScrollView>()?.Rect;

    protected override void Frame()
    {
        if (parentRectTransform is not { } view)
            return;
        var point = view.Object.ToLocal(Object.Position).AsVector2();
        CullThisObject.SetActive(Vector2.Clamp(point, view.Min, view.Max) == point);
    }
}
