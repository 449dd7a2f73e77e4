namespace Marchwyn.Engine.Physics;

/// <summary>A pair of overlapping shapes, from the step in which they enter to the one in which they leave.</summary>
internal sealed class Contact
{
    public static readonly Comparison<Contact> ByAge = static (x, y) =>
        x.NumberA != y.NumberA ? x.NumberA.CompareTo(y.NumberA) : x.NumberB.CompareTo(y.NumberB);

    public ContactShape A { get; private set; }
    public ContactShape B { get; private set; }
    public long NumberA { get; private set; }
    public long NumberB { get; private set; }

    /// <summary>The last contact pass in which the shapes overlapped.</summary>
    public int Pass { get; set; }

    public bool IsStayingWanted { get; private set; }

    /// <summary>Whether "entered" was raised; only then is "left" raised.</summary>
    public bool IsTold { get; set; }

    /// <summary>Whether the shape has stayed enabled since the contact began; re-enabling gives it a new id.</summary>
    public bool IsThereA => A.IsRunning && A.Number == NumberA;
    public bool IsThereB => B.IsRunning && B.Number == NumberB;

    /// <summary>Drops the references, so that a pooled contact doesn't keep a finished match alive.</summary>
    public void End() => A = B = null!; // not read again before the next Begin

    public void Begin(ContactShape a, ContactShape b, int pass)
    {
        (A, B, NumberA, NumberB, Pass, IsTold) = (a, b, a.Number, b.Number, pass, false);
        IsStayingWanted = a.Object.Get<IContactStaying>() is not null || b.Object.Get<IContactStaying>() is not null;
    }
}
