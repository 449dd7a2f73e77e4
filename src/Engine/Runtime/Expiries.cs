/*
 * Entries wait in insertion order, and each Run checks all their due times.
 */
namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Objects;

/// <summary>Destroys objects after a delay.</summary>
internal sealed class Expiries
{
    private readonly List<(double Due, SceneObject Object)> pending = [];

    public void Add(SceneObject thing, float afterSeconds) => pending.Add((Time.After(afterSeconds), thing));

    public void Run()
    {
        for (int i = 0; i < pending.Count; i++)
        {
            // Only existing objects wait; entries of vanished ones go at once.
            if (pending[i].Object.Exists() && !Time.HasCome(pending[i].Due))
                continue;
            var thing = pending[i].Object;
            // The decrement keeps the loop from skipping the following entry.
            pending.RemoveAt(i--);
            thing.Destroy();
        }
    }
}
