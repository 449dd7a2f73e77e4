namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>A unit's rig: named parts and their animations. It is independent of rasterising.</summary>
public sealed class Puppet
{
    /// <summary>The root part, which rotates about the ground point below the pivot.</summary>
    public const string Figure = "figure";

    /// <summary>The figure height, in drawing units, for which pose offsets are authored.</summary>
    private const float PoseHeight = 100;

    private readonly Dictionary<string, PuppetPart> partsByName;
    private readonly IReadOnlyDictionary<string, PuppetAnimation> animations;

    public Puppet(
        string name,
        PuppetMetrics metrics,
        IReadOnlyList<PuppetPart> parts,
        IReadOnlyDictionary<string, PuppetAnimation> animations,
        AnimationCatalog catalog
    )
    {
        Name = name;
        Metrics = metrics;
        Parts = parts;
        partsByName = parts.ToDictionary(part => part.Name);
        this.animations = animations;
        Catalog = catalog;
    }

    public string Name { get; }
    public PuppetMetrics Metrics { get; }
    public AnimationCatalog Catalog { get; }

    /// <summary>In draw order.</summary>
    public IReadOnlyList<PuppetPart> Parts { get; }

    public IEnumerable<PuppetAnimation> Animations => animations.Values;

    /// <summary>The animation with this name, or the nearest fallback that this puppet has.</summary>
    public PuppetAnimation Animation(string name)
    {
        while (true)
        {
            if (animations.TryGetValue(name, out var animation))
                return animation;
            name = Catalog.FallbackOf(name);
        }
    }

    /// <summary>A frame's visible parts in draw order, transformed relative to the pivot, in drawing units.</summary>
    public IEnumerable<PlacedPart> Arrange(PuppetAnimation animation, int frame)
    {
        string? view = animation.Views.FirstOrDefault(view => Parts.Any(part => part.Views.Contains(view)));
        bool FitsView(PuppetPart part) => part.Views.Count == 0 || view != null && part.Views.Contains(view);
        var replaced = Parts.Where(FitsView).Select(part => part.Replaces).ToHashSet();

        bool IsVisible(PuppetPart part) =>
            animation.PoseOf(part.Name, frame).Visibility switch
            {
                PartVisibility.Hidden => false,
                PartVisibility.Default when part.Hidden => false,
                _ => FitsView(part) && !replaced.Contains(part.Name),
            };

        return Parts
            .Where(IsVisible)
            .OrderBy(part => animation.PoseOf(part.Name, frame).Order)
            .Select(part => new PlacedPart(part, GetTransform(part, animation, frame)));
    }

    private Matrix3x2 GetTransform(PuppetPart part, PuppetAnimation animation, int frame)
    {
        var parentTransform =
            part.Parent == null
                ? GetTransform(animation.PoseOf(Figure, frame), Metrics.Ground)
                    * Matrix3x2.CreateTranslation(-Metrics.Pivot)
                : GetTransform(partsByName[part.Parent], animation, frame);
        return part.Grip == null
            ? GetTransform(animation.PoseOf(part.Name, frame), part.Joint) * parentTransform
            : SolveArm(part, part.Grip, parentTransform, animation, frame);
    }

    /// <summary>Rotates and stretches an arm about its shoulder so that the hand reaches the held part.</summary>
    private Matrix3x2 SolveArm(
        PuppetPart arm,
        PartGrip grip,
        Matrix3x2 parentTransform,
        PuppetAnimation animation,
        int frame
    )
    {
        var held = partsByName[grip.Part];
        var start = Vector2.Transform(arm.Joint, parentTransform);
        Vector2 restVector = grip.Hand - arm.Joint,
            targetVector = Vector2.Transform(held.Joint, GetTransform(held, animation, frame)) - start;
        return Matrix3x2.CreateTranslation(-arm.Joint)
            * Matrix3x2.CreateRotation(-MathF.Atan2(restVector.Y, restVector.X))
            * Matrix3x2.CreateScale(targetVector.Length() / restVector.Length(), 1)
            * Matrix3x2.CreateRotation(MathF.Atan2(targetVector.Y, targetVector.X))
            * Matrix3x2.CreateTranslation(start);
    }

    private Matrix3x2 GetTransform(PartPose pose, Vector2 joint) =>
        Matrix3x2.CreateScale(pose.Scale, joint)
        * Matrix3x2.CreateRotation(float.DegreesToRadians(pose.Rotation), joint)
        * Matrix3x2.CreateTranslation(pose.Offset * Metrics.Height / PoseHeight);
}
