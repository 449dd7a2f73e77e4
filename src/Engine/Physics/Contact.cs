namespace Marchwyn.Engine.Physics;

/// <summary>Two shapes that touch, from the step in which they met to the one in which they part.</summary>
internal sealed class Contact
{
    public static readonly Comparison<Contact> ByAge = static (x, y) =>
        x.NumberA != y.NumberA ? x.NumberA.CompareTo(y.NumberA) : x.NumberB.CompareTo(y.NumberB);

    public ContactShape A { get; private set; }
    public ContactShape B { get; private set; }
    public long NumberA { get; private set; }
    public long NumberB { get; private set; }

    /// <summary>The last contact pass in which they touched.</summary>
    public int Pass { get; set; }

    public bool IsStayingWanted { get; private set; }

    /// <summary>Whether anybody was told that it began: only then does its end concern them.</summary>
    public bool IsTold { get; set; }

    /// <summary>Still switched on since the contact began; one that was off meanwhile has a new number.</summary>
    public bool IsThereA => A.IsRunning && A.Number == NumberA;
    public bool IsThereB => B.IsRunning && B.Number == NumberB;

    /// <summary>One that waits to be used again keeps nobody of an old match alive.</summary>
    public void End() => A = B = null!; // nobody looks at it until it begins anew

    public void Begin(ContactShape a, ContactShape b, int pass)
    {
        (A, B, NumberA, NumberB, Pass, IsTold) = (a, b, a.Number, b.Number, pass, false);
        IsStayingWanted = a.Object.Get<IContactStaying>() is not null || b.Object.Get<IContactStaying>() is not null;
    }
}
