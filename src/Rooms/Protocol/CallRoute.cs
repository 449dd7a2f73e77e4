namespace Marchwyn.Rooms.Protocol;

/// <summary>The recipients of a remote call.</summary>
/// <param name="Actor">The recipient when the target is <see cref="CallTarget.Player"/>, else 0.</param>
/// <param name="IsBuffered">Replayed to late joiners; allowed only for calls to all or to the others.</param>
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
