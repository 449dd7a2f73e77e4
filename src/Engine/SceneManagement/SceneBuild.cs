namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Builds a scene in stages: some roots per frame, then their members, then all are activated at once.
/// </summary>
internal sealed class SceneBuild(IReadOnlyList<ObjectPlan> plans)
{
    private readonly Making making = new();
    private readonly List<SceneObject> roots = [];

    public float Share => plans.Count == 0 ? 1 : (float)roots.Count / plans.Count;

    /// <summary>Instantiates more roots, up to the limit; returns true when all exist.</summary>
    public bool Advance(int most)
    {
        for (int made = 0; made < most && roots.Count < plans.Count; made++)
            roots.Add(making.Make(plans[roots.Count], World.Current));
        return roots.Count == plans.Count;
    }

    /// <summary>
    /// Assigns members. This is the last stage that can throw a content error, and the game is still unchanged.
    /// </summary>
    public void Fill() => making.Fill();

    public void Appear(Scene scene)
    {
        foreach (var root in roots)
            scene.Add(root);
        Activation.ActivateAll(roots);
    }

    /// <summary>Destroys the roots of a scene that was never activated.</summary>
    public void Drop() => roots.ForEach(static root => root.Destroy());
}
