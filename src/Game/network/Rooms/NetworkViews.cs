namespace Marchwyn.Network;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>All network views by their ids.</summary>
public sealed class NetworkViews
{
    private const int RememberedRemovals = 256;

    private readonly Dictionary<int, NetworkView> byId = [];
    private readonly Queue<int> removedIds = new(RememberedRemovals);
    private readonly List<NetworkView> iterationBuffer = [];
    private int searchedAtFrame = -1;

    /// <summary>Null when the object does not exist, or no longer.</summary>
    public NetworkView? Find(int id)
    {
        if (byId.TryGetValue(id, out var view) && view.Exists())
            return view;
        // at most one search a frame: a peer can name ids that do not exist in every message
        if (!ObjectIds.IsScene(id) || searchedAtFrame == Time.FrameCount)
            return null;
        searchedAtFrame = Time.FrameCount;
        RegisterSceneViews();
        return Find(id);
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
        if (byId.GetValueOrDefault(view.ViewId) != view)
            return;
        byId.Remove(view.ViewId);
        if (removedIds.Count == RememberedRemovals)
            removedIds.Dequeue();
        removedIds.Enqueue(view.ViewId);
    }

    /// <summary>Calls that were sent before their sender heard of the removal may still arrive.</summary>
    internal bool WasRemovedRecently(int id) => removedIds.Contains(id);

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

    /// <summary>An inactive scene object has not registered itself yet.</summary>
    private void RegisterSceneViews()
    {
        foreach (var scene in World.Current.Scenes.All)
        {
            if (scene.IsUnloading)
                continue;
            foreach (var root in scene.Roots)
            {
                foreach (var view in root.GetAllInChildren<NetworkView>(includeInactive: true))
                {
                    if (ObjectIds.IsScene(view.ViewId))
                        byId[view.ViewId] = view;
                }
            }
        }
    }
}
