namespace Marchwyn.Rooms.Protocol;

/// <summary>Where a remote call goes.</summary>
/// <param name="Actor">The player that is meant when the target is <see cref="CallTarget.Player"/>, else 0.</param>
/// <param name="IsBuffered">Kept for players who join later; only calls to all or to the others can be.</param>
public readonly record struct CallRoute(CallTarget Target, int Actor, bool IsBuffered)
{
    public void Write(MessageWriter writer)
    {
        writer.Byte((byte)Target);
        writer.UShort(Actor);
        writer.Bool(IsBuffered);
    }

    public static CallRoute Read(ref MessageReader reader)
    {
        var route = new CallRoute(reader.Enumeration<CallTarget>(), reader.UShort(), reader.Bool());
        if (route.IsBuffered && route.Target is CallTarget.Master or CallTarget.Player)
            reader.Fail();
        return route;
    }
}
