/*
 * Maintains the tree of scene objects: an object in a scene is listed either among its parent's
 * children or among the scene's roots, and Siblings picks the list that applies. SetParent and
 * MoveTo check whether a move is allowed and leave the work to Move, which detaches the object,
 * inserts it elsewhere, settles its pose and then matches its active state to the new parent.
 * Changes to a child list are reported to the parent's rectangle, if it has one.
 */
namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;

public sealed partial class SceneObject
{
    private readonly List<SceneObject> childList = [];

    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => childList;
    public int ChildCount => childList.Count;
    public SceneObject Root => Parent is null ? this : Parent.Root;

    /// <summary>The object's index among its siblings; setting it reorders them.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings)
                return;
            siblings.Remove(this);
            // The object is already out of the list, so Count is the last valid position: in A, B,
            // C, moving A to int.MaxValue clamps to 2 and gives B, C, A.
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.RectOrNull?.ChildrenChanged();
        }
    }

    private List<SceneObject>? Siblings => Parent is null ? RootScene?.RootList : Parent.childList;

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    public void MoveToBack() => SiblingIndex = 0;

    public bool IsSelfOrDescendantOf(SceneObject other)
    {
        for (var ancestor = this; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor == other)
                return true;
        return false;
    }

    /// <summary>Reparents the object; null makes it a root of its scene. By default it keeps its world pose.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPose = true)
    {
        if (parent == Parent || !CanMove)
            return;
        if (parent is { IsDestroyed: true })
            throw new InvalidOperationException($"{Path} can't move under {parent.Name}, which was destroyed");
        // Such a cycle would make Root and Path recurse without end.
        if (parent is not null && parent.IsSelfOrDescendantOf(this))
            throw new InvalidOperationException($"{Path} can't move under its own descendant {parent.Name}");
        Move(parent, Scene ?? World.Scenes.DefaultScene, keepWorldPose);
    }

    /// <summary>Makes it a root of a scene.</summary>
    internal void MoveTo(Scene scene)
    {
        if (CanMove && RootScene != scene)
            Move(null, scene, keepWorldPose: true);
    }

    private bool CanMove => !IsDestroyed && (!IsDestroying || CanBeRescued);

    private void Move(SceneObject? parent, Scene scene, bool keepWorldPose)
    {
        // Moving away from a dying ancestor cancels the destruction, but a new parent that is
        // itself being destroyed is no rescue.
        if (CanBeRescued && parent is not { IsDestroying: true })
            Destruction.CancelDestruction(this);
        // The world pose depends on the parent, so it is read before the detach; the setters below
        // convert it to the new parent's space.
        var (position, rotation, scale) = (Position, Rotation, Scale);
        RemoveFromParent();
        if (parent is null)
            scene.Add(this);
        else
            parent.InsertChild(this, parent.childList.Count);

        if (keepWorldPose)
        {
            Position = position;
            Rotation = rotation;
            Scale = scale;
        }
        else
            MarkMoved();
        SkipInterpolation();
        SyncActiveWithParent();
    }

    internal void InsertChild(SceneObject child, int index)
    {
        child.Parent = this;
        childList.Insert(index, child);
        child.MarkMoved();
        child.RectOrNull?.ParentChanged();
        RectOrNull?.ChildrenChanged();
    }

    /// <summary>Removes the object from its parent's children or its scene's roots.</summary>
    internal void RemoveFromParent()
    {
        // Siblings and the notification both read Parent, so the links are cleared last.
        Siblings?.Remove(this);
        Parent?.RectOrNull?.ChildrenChanged();
        Parent = null;
        RootScene = null;
    }

    private void SyncActiveWithParent()
    {
        // A root has no parent to hold it back, so its own flag decides.
        bool active = selfActive && (Parent?.IsActive ?? true);
        if (active && !IsActive)
            Activation.Activate(this);
        else if (!active && IsActive)
            Activation.Deactivate(this);
    }
}
