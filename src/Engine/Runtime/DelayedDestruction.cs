/*
 * Update scans the whole unsorted list and destroys what is due.
 */
namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Objects;

/// <summary>Destroys objects after a delay.</summary>
internal sealed class DelayedDestruction
{
    private readonly List<(double Due, SceneObject Object)> pending = [];

    public void Add(SceneObject obj, float afterSeconds) => pending.Add((Time.After(afterSeconds), obj));

    public void Update()
    {
        for (int i = 0; i < pending.Count; i++)
        {
            // An entry whose object no longer exists leaves the list without waiting.
            if (pending[i].Object.Exists() && !Time.IsDue(pending[i].Due))
                continue;
            var obj = pending[i].Object;
            // Steps back, as the next entry moves to this index.
            pending.RemoveAt(i--);
            obj.Destroy();
        }
    }
}
