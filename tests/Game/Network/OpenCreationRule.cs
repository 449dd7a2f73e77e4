namespace Marchwyn.Tests.Game;

using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>Lets anybody create a test's template.</summary>
public sealed class OpenCreationRule : CreationRule
{
    public override string? Check(ObjectRecord creation, RoomPlayer sender) => null;
}
