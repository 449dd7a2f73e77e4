namespace Marchwyn.Network;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>All network views by their ids.</summary>
public sealed class NetworkViews
{
    private readonly Dictionary<int, NetworkView> byId = [];
    private readonly List<NetworkView> walked = [];

    /// <summary>None when there is no such object here, or no longer.</summary>
    public NetworkView? Find(int id)
    {
        if (byId.TryGetValue(id, out var view) && view.Exists())
            return view;
        // an object that a scene keeps inactive has not come forward itself yet
        view = ObjectIds.IsScene(id) ? FindInScenes(id) : null;
        if (view is not null)
            byId[id] = view;
        return view;
    }

    internal void Add(NetworkView view)
    {
        // a template's copy that is nobody else's
        if (view.ViewId == 0)
            return;
        if (
            byId.TryGetValue(view.ViewId, out var other)
            && other.Exists()
            && other != view
            && other.IsCurrent
            && other.Object.Scene is { IsUnloading: false }
        )
            Log.Error($"{view} and {other} have the same network id {view.ViewId}");
        byId[view.ViewId] = view;
    }

    internal void Remove(NetworkView view)
    {
        if (byId.GetValueOrDefault(view.ViewId) == view)
            byId.Remove(view.ViewId);
    }

    internal void WriteStreams(StreamBatch batch)
    {
        walked.AddRange(byId.Values);
        foreach (var view in walked)
        {
            if (!view.Exists() || !view.Object.IsActive || !view.IsMine)
                continue;
            try
            {
                Stream(view, batch.Begin(), default);
                batch.End(view.ViewId);
            }
            catch (Exception fault)
            {
                // the others' streams go out all the same
                Guard.Report(view, fault);
            }
        }
        walked.Clear();
    }

    internal static void Stream(NetworkView view, NetworkStream stream, in MessageInfo info)
    {
        var components = view.Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is INetworkStreamed streamed && components[i].Exists())
                streamed.OnNetworkSerializeView(stream, info);
        }
    }

    private static NetworkView? FindInScenes(int id)
    {
        foreach (var scene in World.Current.Scenes.All)
        {
            if (scene.IsUnloading)
                continue;
            foreach (var root in scene.Roots)
            {
                foreach (var view in root.GetAllInChildren<NetworkView>(inactiveToo: true))
                {
                    if (view.ViewId == id)
                        return view;
                }
            }
        }
        return null;
    }
}
