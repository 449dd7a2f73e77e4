namespace Marchwyn.Network;

using System.Buffers;
using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// The game's access to the rooms service: keeps the client, lets it deliver its messages between frames, and creates and
/// destroys the objects that all players share. One object of the start scene carries it.
/// </summary>
public sealed class Multiplayer : Component
{
    private const string SecretKey = "RoomsSecret";

    private static Multiplayer? instance;

    private readonly NetworkObjects objects = new();
    private RoomsClient client;

    /// <summary>How the client reaches the service. Set before the component is created.</summary>
    public static RoomsSettings Settings { get; set; } = new();

    public static RoomsClient Client => Instance.client;

    public static NetworkViews Views => Instance.objects.Views;

    internal static NetworkObjects Objects => Instance.objects;

    // while the game closes, others go on asking after this component has gone
    private static Multiplayer Instance =>
        instance ?? throw new InvalidOperationException("the start scene has no Multiplayer component");

    /// <summary>
    /// Creates an object that this player owns, here and on all clients. Its hooks have run on return, the creation hook too.
    /// None when the client is in no room.
    /// </summary>
    public static SceneObject? Create(
        string template,
        Vector3 position,
        Quaternion rotation,
        params object?[] values
    ) => Views.Find(Client.CreateObject(NeedNetworked(template).Name, position, rotation, values))?.Object;

    /// <summary>The same for an object of the room, which stays when its creator leaves: for the master client only.</summary>
    public static SceneObject? CreateForRoom(
        string template,
        Vector3 position,
        Quaternion rotation,
        params object?[] values
    ) => Views.Find(Client.CreateRoomObject(NeedNetworked(template).Name, position, rotation, values))?.Object;

    /// <summary>Destroys an object here and on all clients. It stays when this client doesn't act for it.</summary>
    public static void Destroy(SceneObject thing)
    {
        if (!thing.Exists())
            return;
        if (thing.Get<NetworkView>() is { IsMine: false } other)
        {
            Log.Warning($"{other} is not destroyed: it belongs to {other.Owner?.ToString() ?? "the room"}");
            return;
        }
        // what it carries goes too, and late joiners must not get that again
        if (Client.IsInRoom)
        {
            foreach (var view in thing.GetAllInChildren<NetworkView>(inactiveToo: true))
            {
                if (view.IsCurrent)
                    Client.DestroyObject(view.ViewId);
            }
        }
        thing.Destroy();
    }

    protected override void Created()
    {
        instance = this;
        Settings.Secret = GetKeptSecret();
        client = new RoomsClient(Settings, objects, Log.Warning, new GameTime());
        World.Current.Receiving += Receive;
    }

    protected override void Started() => StartRoutine(GameServer.Watch());

    protected override void Destroyed()
    {
        World.Current.Receiving -= Receive;
        client.Dispose();
    }

    /// <summary>Fails on the creator, offline too, where the other clients would only ignore the object.</summary>
    private static Template NeedNetworked(string name)
    {
        var template = Templates.Need(name);
        return template.FindRootComponentType<CreationRule>() is null
            ? throw new InvalidOperationException($"template {name} needs a {nameof(CreationRule)} on its root object")
            : template;
    }

    /// <summary>Others know the player by an id that is made from it: a new secret would make him a stranger.</summary>
    private static byte[] GetKeptSecret()
    {
        byte[] kept = new byte[UserSecret.Size];
        if (
            Convert.FromHexString(Preferences.GetText(SecretKey), kept, out _, out int length) == OperationStatus.Done
            && length == kept.Length
        )
            return kept;
        byte[] secret = UserSecret.Create();
        Preferences.Set(SecretKey, Convert.ToHexString(secret));
        Preferences.Flush();
        return secret;
    }

    private void Receive()
    {
        objects.LookAfterLevel();
        client.Poll();
    }
}
