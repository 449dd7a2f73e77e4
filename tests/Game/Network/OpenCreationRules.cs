namespace Marchwyn.Tests.Game;

using Marchwyn.Battlefield;
using Marchwyn.Engine.Objects;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>Lets the other games create scripted armies of any size and id.</summary>
public sealed class OpenCreationRules : Component
{
    public static string? Accept(ObjectRecord creation, RoomPlayer sender) => null;

    // an arena sets its own rules when it is loaded, a frame before the first creation is delivered
    protected override void Frame() =>
        Multiplayer.CreationRules[UnitCreator.ArmyTemplate] = Multiplayer.CreationRules[UnitCreator.SwarmTemplate] =
            Accept;
}
