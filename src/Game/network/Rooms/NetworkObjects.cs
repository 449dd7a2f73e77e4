/*
 * Carries what the rooms client delivers over to objects in the world. Create checks a remote
 * request against Rules, builds the copy and registers its NetworkView in Views, where Destroy,
 * Call and ReadStream later find it by id. Call leaves the choice of the method to the dispatcher.
 * LoadLevel starts a load, and UpdateLevelLoad reports its end to the client.
 */
namespace Marchwyn.Network;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>Applies the rooms client's creations, calls, streams and level loads to the game's objects.</summary>
internal sealed class NetworkObjects : INetworkObjects
{
    private const float RotationTolerance = 0.01f;

    private readonly RemoteCallDispatcher dispatcher = new();
    /// <summary>
    /// Null while no load is waiting to be reported.
    /// </summary>
    private SceneLoad? levelLoad;
    private bool hasWaitedOneFrame;

    public NetworkViews Views { get; } = new();
    /// <summary>
    /// Keyed by template name. A remote player can't create a template without an entry. A rule
    /// returns null to allow the creation, or else the reason for refusing it.
    /// </summary>
    public Dictionary<string, CreationRule> Rules { get; } = [];

    /// <summary>
    /// Runs each frame before messages are delivered. A loaded level is reported one frame later, when all its objects
    /// have started.
    /// </summary>
    public void UpdateLevelLoad()
    {
        if (levelLoad is not { IsDone: true } loaded)
            return;
        // The first frame that sees the finished load flips this to true and returns; the next one
        // flips it back to false and goes on to the report.
        hasWaitedOneFrame = !hasWaitedOneFrame;
        if (hasWaitedOneFrame)
            return;
        // Cleared before the report, so that a load started from within LevelLoaded isn't wiped
        // out.
        levelLoad = null;
        Multiplayer.Client.LevelLoaded(loaded.Name);
    }

    public void Create(ObjectRecord created, in MessageInfo info)
    {
        if (!info.Sender.IsLocal && Check(created, info.Sender) is { } refusal)
        {
            Log.Warning($"{info.Sender} may not create {created.Template}: {refusal}");
            return;
        }
        var template = Templates.GetRequired(created.Template);
        var room = Multiplayer.Client.Room;
        NetworkView? view = null;
        // The view must have its id before the copy is activated: its Created hook registers it,
        // and NetworkViews.Add skips a view whose id is 0.
        var instance = template.Create(
            created.Position,
            created.Rotation,
            beforeActivation: copy =>
            {
                view = copy.GetInChildren<NetworkView>(includeInactive: true);
                view?.Initialize(created, room);
            }
        );
        if (view is null)
        {
            Log.Error($"template {template} has no network view, so {instance} can't be shared");
            instance.Destroy();
            return;
        }
        // an inactive copy has not run its Created hook, so it has not registered itself
        if (view.Exists())
            Views.Add(view);
        InvokeCreationHooks(view, info);
    }

    public void Destroy(int id) => Views.Find(id)?.Object.Destroy();

    public void Call(in RemoteCall call, in MessageInfo info)
    {
        if (Views.Find(call.ObjectId) is { } view)
            dispatcher.Dispatch(view, call, info);
        else if (!Views.WasRemovedRecently(call.ObjectId))
            Log.Warning($"the call {call.Method} is dropped: object {call.ObjectId} does not exist");
    }

    public void WriteStreams(StreamBatch batch) => Views.WriteStreams(batch);

    public void ReadStream(int id, NetworkStream stream, in MessageInfo info)
    {
        // A stream for an unknown id is skipped without a log entry.
        if (Views.Find(id) is { } view)
            NetworkViews.Serialize(view, stream, info);
    }

    public void LoadLevel(string name)
    {
        if (!World.Current.Content.HasArena(name))
        {
            Log.Error($"the level {name} is not loaded: there is no such arena");
            Multiplayer.Client.LevelLoaded(name);
            // the room has dropped all its objects, so nothing more could happen in the match
            if (SwarmGroupController.Instance.Exists())
                GameController.Instance.CancelGame(true, false);
            return;
        }
        // A second load takes the place of one still running, whose end is then not reported.
        levelLoad = Scenes.LoadLevel(name);
        hasWaitedOneFrame = false;
    }

    private string? Check(ObjectRecord creation, RoomPlayer sender)
    {
        if (!Rules.TryGetValue(creation.Template, out var rule))
            return "it is no networked template";
        // A length of 1.005 passes, one of 1.02 is refused.
        if (Math.Abs(creation.Rotation.Length() - 1) > RotationTolerance)
            return "its rotation is no unit quaternion";
        return rule(creation, sender);
    }

    private static void InvokeCreationHooks(NetworkView view, in MessageInfo info)
    {
        var listeners = new List<INetworkCreated>();
        view.Object.GetAll(listeners);
        foreach (var listener in listeners)
        {
            // An exception is logged per listener, so that the rest still get their hook.
            try
            {
                listener.OnNetworkInstantiate(info);
            }
            catch (Exception exception)
            {
                SafeCall.LogException(listener, exception);
            }
        }
    }
}
