namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Builds a scene in stages: some roots per frame, then their members, then all are activated at once.
/// </summary>
internal sealed class SceneBuilder(IReadOnlyList<ObjectDefinition> definitions)
{
    private readonly Instantiator instantiator = new();
    private readonly List<SceneObject> roots = [];

    public float Progress => definitions.Count == 0 ? 1 : (float)roots.Count / definitions.Count;

    /// <summary>Instantiates more roots, up to the limit; returns true when all exist.</summary>
    public bool Advance(int maxRoots)
    {
        for (int count = 0; count < maxRoots && roots.Count < definitions.Count; count++)
            roots.Add(instantiator.Instantiate(definitions[roots.Count], World.Current));
        return roots.Count == definitions.Count;
    }

    /// <summary>
    /// Assigns members. This is the last stage that can throw a content error, and the game is still unchanged.
    /// </summary>
    public void Populate() => instantiator.Populate();

    public void Activate(Scene scene)
    {
        foreach (var root in roots)
            scene.Add(root);
        Activation.ActivateAll(roots);
    }

    /// <summary>Destroys the roots of a scene that was never activated.</summary>
    public void Discard() => roots.ForEach(static root => root.Destroy());
}
