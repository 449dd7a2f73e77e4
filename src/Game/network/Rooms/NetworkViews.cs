namespace Marchwyn.Network;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>All network views by their ids.</summary>
public sealed class NetworkViews
{
    private readonly Dictionary<int, NetworkView> byId = [];
    private readonly List<NetworkView> iterationBuffer = [];

    /// <summary>Null when the object does not exist, or no longer.</summary>
    public NetworkView? Find(int id)
    {
        if (byId.TryGetValue(id, out var view) && view.Exists())
            return view;
        // an inactive scene object has not registered itself yet
        view = ObjectIds.IsScene(id) ? FindInScenes(id) : null;
        if (view is not null)
            byId[id] = view;
        return view;
    }

    internal void Add(NetworkView view)
    {
        // a local copy of a networked template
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
        iterationBuffer.AddRange(byId.Values);
        foreach (var view in iterationBuffer)
        {
            if (!view.Exists() || !view.Object.IsActive || !view.IsMine)
                continue;
            try
            {
                Serialize(view, batch.Begin(), default);
                batch.End(view.ViewId);
            }
            catch (Exception exception)
            {
                // the remaining objects' streams are still sent
                SafeCall.LogException(view, exception);
            }
        }
        iterationBuffer.Clear();
    }

    internal static void Serialize(NetworkView view, NetworkStream stream, in MessageInfo info)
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
                foreach (var view in root.GetAllInChildren<NetworkView>(includeInactive: true))
                {
                    if (view.ViewId == id)
                        return view;
                }
            }
        }
        return null;
    }
}
