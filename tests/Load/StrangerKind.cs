namespace Marchwyn.Tests.Load;

internal enum StrangerKind
{
    /// <summary>Calls all others in the room.</summary>
    Shouting,

    /// <summary>Creates, leaves and looks for rooms as fast as it is answered.</summary>
    Searching,

    /// <summary>Sends packets full of pings.</summary>
    Pinging,

    /// <summary>Never confirms that it has received its room's history.</summary>
    Deaf,

    /// <summary>Asks the masters of honest rooms, who answer.</summary>
    Asking,
}
