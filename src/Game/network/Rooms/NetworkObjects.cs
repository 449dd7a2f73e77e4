namespace Marchwyn.Network;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>Does with the game's objects what the rooms client hears.</summary>
internal sealed class NetworkObjects : INetworkObjects
{
    private readonly RemoteMethods methods = new();
    private SceneLoad? level;
    private bool isLevelThere;

    public NetworkViews Views { get; } = new();

    /// <summary>Once a frame, before messages are delivered: a level that is there lets them through a frame later, when all of it has started.</summary>
    public void LookAfterLevel()
    {
        if (level is not { IsDone: true } loaded)
            return;
        isLevelThere = !isLevelThere;
        if (isLevelThere)
            return;
        level = null;
        Multiplayer.Client.LevelLoaded(loaded.Name);
    }

    public void Create(ObjectRecord created, in MessageInfo info)
    {
        if (Templates.Find(created.Template) is not { } template)
        {
            Log.Error($"{info.Sender} creates {created.Template}, and there is no such template");
            return;
        }
        var room = Multiplayer.Client.Room;
        NetworkView? view = null;
        var thing = template.Create(
            created.Position,
            created.Rotation,
            prepare: copy =>
            {
                view = copy.GetInChildren<NetworkView>(inactiveToo: true);
                view?.Identify(created, room);
            }
        );
        if (view is null)
        {
            Log.Error($"template {template} has no network view, so {thing} can't be shared");
            thing.Destroy();
            return;
        }
        // a copy that begins inactive doesn't come forward itself
        if (view.Exists())
            Views.Add(view);
        Tell(view, info);
    }

    public void Destroy(int id) => Views.Find(id)?.Object.Destroy();

    public void Call(in RemoteCall call, in MessageInfo info)
    {
        if (Views.Find(call.ObjectId) is { } view)
            methods.Call(view, call, info);
        else
            Log.Warning($"the call {call.Method} is dropped: object {call.ObjectId} is not here");
    }

    public void WriteStreams(StreamBatch batch) => Views.WriteStreams(batch);

    public void ReadStream(int id, NetworkStream stream, in MessageInfo info)
    {
        if (Views.Find(id) is { } view)
            NetworkViews.Stream(view, stream, info);
    }

    public void LoadLevel(string name)
    {
        if (!World.Current.Content.HasArena(name))
        {
            Log.Error($"the level {name} is not loaded: there is no such arena");
            Multiplayer.Client.LevelLoaded(name);
            return;
        }
        level = Scenes.LoadLevel(name);
        isLevelThere = false;
    }

    private static void Tell(NetworkView view, in MessageInfo info)
    {
        var listeners = new List<INetworkCreated>();
        view.Object.GetAll(listeners);
        foreach (var listener in listeners)
        {
            try
            {
                listener.OnNetworkInstantiate(info);
            }
            catch (Exception fault)
            {
                Guard.Report(listener, fault);
            }
        }
    }
}
