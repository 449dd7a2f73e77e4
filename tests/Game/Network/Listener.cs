namespace Marchwyn.Tests.Game;

using System.Globalization;
using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>Records the network callbacks that it receives, with its state at that moment.</summary>
public sealed class Listener : Component, INetworkCreated, INetworkStreamed
{
    public static List<string> Notes { get; } = [];

    public NetworkView View => Object.GetRequired<NetworkView>();

    public float Value { get; set; }

    public static string Take()
    {
        string notes = string.Join(", ", Notes);
        Notes.Clear();
        return notes;
    }

    public void OnNetworkInstantiate(MessageInfo info)
    {
        Notes.Add($"made by {info.Sender.Actor} with {string.Join(' ', View.CreationData)}");
        if (View.IsMine)
            View.Call(nameof(Greet), CallTarget.All);
    }

    public void OnNetworkSerializeView(NetworkStream stream, MessageInfo info)
    {
        if (stream.IsWriting)
            stream.Write(Value);
        else
            Value = stream.ReadFloat();
    }

    protected override void Enabled() => Notes.Add($"enabled {View.ViewId} {View.OwnerActor} {View.IsMine}");

    protected override void Started() => Notes.Add("started");

    [RemoteCall]
    private void Greet() => Notes.Add("hello");

    [RemoteCall]
    public void Turn(DayOfWeek day, Vector2 to, int[] ids, bool isFast, MessageInfo info) =>
        Notes.Add(
            string.Create(CultureInfo.InvariantCulture, $"{day} {to.X} {ids.Length} {isFast} from {info.Sender.Actor}")
        );

    [RemoteCall(From = Sender.Master)]
    public void Decide() => Notes.Add("decided");

    [RemoteCall(From = Sender.Owner)]
    public void Order() => Notes.Add("ordered");
}
