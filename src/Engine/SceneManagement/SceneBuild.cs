namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>A scene in the making: some roots a frame, then their values, then all of it appears at once.</summary>
internal sealed class SceneBuild(IReadOnlyList<ObjectPlan> plans)
{
    private readonly Making making = new();
    private readonly List<SceneObject> roots = [];

    public float Share => plans.Count == 0 ? 1 : (float)roots.Count / plans.Count;

    /// <summary>Makes up to so many roots more; true when all stand.</summary>
    public bool Advance(int most)
    {
        for (int made = 0; made < most && roots.Count < plans.Count; made++)
            roots.Add(making.Make(plans[roots.Count], World.Current));
        return roots.Count == plans.Count;
    }

    /// <summary>The last chance for a mistake in the file, before anything of the game has changed.</summary>
    public void Fill() => making.Fill();

    public void Appear(Scene scene)
    {
        foreach (var root in roots)
            scene.Add(root);
        Activation.ActivateAll(roots);
    }

    /// <summary>Forgets what was made and never appeared.</summary>
    public void Drop() => roots.ForEach(static root => root.Destroy());
}
