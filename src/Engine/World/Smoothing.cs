namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>
/// Draws objects that move in the fixed step between their last two places, so that the steps don't show.
/// The true place stands again once the picture is made.
/// </summary>
internal sealed class Smoothing
{
    private readonly List<SceneObject> members = [];
    private readonly List<Vector3> last = [];
    private readonly List<Vector3> whole = [];

    public void Add(SceneObject thing)
    {
        members.Add(thing);
        last.Add(thing.LocalPosition);
        whole.Add(thing.LocalPosition);
    }

    public void Remove(SceneObject thing)
    {
        int place = members.IndexOf(thing);
        if (place >= 0)
            RemoveAt(place);
    }

    public void Restart(SceneObject thing)
    {
        int place = members.IndexOf(thing);
        if (place >= 0)
            last[place] = thing.LocalPosition;
    }

    public void BeginStep()
    {
        for (int i = members.Count - 1; i >= 0; i--)
            if (members[i].Exists())
                last[i] = members[i].LocalPosition;
            else
                RemoveAt(i);
    }

    public void ShowBetween(float share)
    {
        for (int i = 0; i < members.Count; i++)
        {
            whole[i] = members[i].LocalPosition;
            members[i].LocalPosition = Vector3.Lerp(last[i], whole[i], share);
        }
    }

    public void ShowTrue()
    {
        for (int i = 0; i < members.Count; i++)
            members[i].LocalPosition = whole[i];
    }

    private void RemoveAt(int place)
    {
        members.RemoveAt(place);
        last.RemoveAt(place);
        whole.RemoveAt(place);
    }
}
