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
/// The game's access to the rooms service: owns the client, polls it between frames, and creates and
/// destroys network objects. It is on an object of the start scene.
/// </summary>
public sealed class Multiplayer : Component
{
    private static Multiplayer? instance;

    private readonly NetworkObjects objects = new();
    private RoomsClient client;

    /// <summary>How the client reaches the service. Set before the component is created.</summary>
    public static RoomsSettings Settings { get; set; } = new();

    public static RoomsClient Client => Instance.client;

    public static NetworkViews Views => Instance.objects.Views;

    /// <summary>The templates that can be created over the network, by name.</summary>
    public static Dictionary<string, CreationRule> CreationRules => Instance.objects.Rules;

    internal static NetworkObjects Objects => Instance.objects;

    // never cleared: during shutdown other components still use it after it has been destroyed
    private static Multiplayer Instance =>
        instance ?? throw new InvalidOperationException("the start scene has no Multiplayer component");

    /// <summary>
    /// Creates an object that this player owns, here and on all clients. Its hooks have run on return, the creation
    /// hook too. Null outside a room. The template needs an entry in <see cref="CreationRules"/>.
    /// </summary>
    public static SceneObject? Create(
        string template,
        Vector3 position,
        Quaternion rotation,
        params object?[] values
    ) => Views.Find(Client.CreateObject(RequireRule(template), position, rotation, values))?.Object;

    /// <summary>Creates an object that the room owns and that stays when its creator leaves. Master only.</summary>
    public static SceneObject? CreateForRoom(
        string template,
        Vector3 position,
        Quaternion rotation,
        params object?[] values
    ) => Views.Find(Client.CreateRoomObject(RequireRule(template), position, rotation, values))?.Object;

    /// <summary>Destroys an object here and on all clients. Does nothing when this client doesn't control it.</summary>
    public static void Destroy(SceneObject sceneObject)
    {
        if (!sceneObject.Exists())
            return;
        if (sceneObject.Get<NetworkView>() is { IsMine: false } other)
        {
            Log.Warning($"{other} is not destroyed: it belongs to {other.Owner?.ToString() ?? "the room"}");
            return;
        }
        // its networked children are destroyed with it, so they must leave the room's history too
        if (Client.IsInRoom)
        {
            foreach (var view in sceneObject.GetAllInChildren<NetworkView>(includeInactive: true))
            {
                if (view.IsCurrent)
                    Client.DestroyObject(view.ViewId);
            }
        }
        sceneObject.Destroy();
    }

    protected override void Created()
    {
        instance = this;
        Settings.Secret = LoadOrCreateSecret();
        client = new RoomsClient(Settings, objects, Log.Warning, new GameTimeProvider());
        World.Current.Receiving += Receive;
    }

    protected override void Started() => StartRoutine(GameServer.Watch());

    protected override void Destroyed()
    {
        World.Current.Receiving -= Receive;
        client.Dispose();
    }

    /// <summary>Fails on the creator, offline too, where the other clients would only ignore the object.</summary>
    private static string RequireRule(string template) =>
        CreationRules.ContainsKey(template)
            ? Templates.GetRequired(template).Name
            : throw new InvalidOperationException($"template {template} has no {nameof(CreationRule)}");

    /// <summary>The player's public id is derived from the secret, so it is stored, one for each server.</summary>
    private static byte[] LoadOrCreateSecret()
    {
        string key = BackendAddress.GetKey("RoomsSecret", GameServer.AccountAddress);
        byte[] stored = new byte[UserSecret.Size];
        if (
            Convert.FromHexString(Preferences.GetText(key), stored, out _, out int length) == OperationStatus.Done
            && length == stored.Length
        )
            return stored;
        byte[] secret = UserSecret.Create();
        SaveController.Commit(() => Preferences.Set(key, Convert.ToHexString(secret)));
        return secret;
    }

    private void Receive()
    {
        objects.UpdateLevelLoad();
        client.Poll();
    }
}
