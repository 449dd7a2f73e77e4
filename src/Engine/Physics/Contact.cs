namespace Marchwyn.Engine.Physics;

/// <summary>A pair of overlapping shapes, from the step in which they enter to the one in which they leave.</summary>
internal sealed class Contact
{
    public static readonly Comparison<Contact> ById = static (x, y) =>
        x.IdA != y.IdA ? x.IdA.CompareTo(y.IdA) : x.IdB.CompareTo(y.IdB);

    public ContactShape A { get; private set; }
    public ContactShape B { get; private set; }
    public long IdA { get; private set; }
    public long IdB { get; private set; }

    /// <summary>The last contact pass in which the shapes overlapped.</summary>
    public int LastPass { get; set; }

    public bool HasStayListener { get; private set; }

    /// <summary>Whether "entered" was raised; only then is "left" raised.</summary>
    public bool IsEnterRaised { get; set; }

    /// <summary>Whether the shape has stayed enabled since the contact began; re-enabling gives it a new id.</summary>
    public bool IsActiveA => A.IsRunning && A.Id == IdA;
    public bool IsActiveB => B.IsRunning && B.Id == IdB;

    /// <summary>Drops the references, so that a pooled contact doesn't keep an unloaded scene alive.</summary>
    public void Clear() => A = B = null!; // not read again before the next Begin

    public void Begin(ContactShape a, ContactShape b, int pass)
    {
        (A, B, IdA, IdB, LastPass, IsEnterRaised) = (a, b, a.Id, b.Id, pass, false);
        HasStayListener = a.Object.Get<IContactStaying>() is not null || b.Object.Get<IContactStaying>() is not null;
    }
}
