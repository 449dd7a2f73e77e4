namespace Marchwyn.Engine.Physics;

using Marchwyn.Engine.Objects;

/// <summary>
/// Holds all shapes and detects their contacts by sweep and prune along x. The order hardly changes between fixed
/// steps, so the insertion sort is nearly free.
/// </summary>
public sealed partial class ContactSpace
{
    private readonly List<ContactShape> shapes = new(512);
    private readonly Dictionary<(long, long), Contact> contacts = new(512);
    private readonly List<Contact> all = new(512);
    private readonly List<Contact> fresh = new(64);
    private readonly List<Contact> over = new(64);
    private readonly Stack<Contact> spare = new();
    private int pass;

    internal void Add(ContactShape shape) => shapes.Add(shape);

    internal void Remove(ContactShape shape) => shapes.Remove(shape);

    internal void Run()
    {
        pass++;
        foreach (var shape in shapes)
            shape.Follow(isNewStep: true);
        Sort();
        FindContacts();
        FindEnded();
        TellLeft();
        TellEntered();
        TellStaying();
    }

    private void Sort()
    {
        for (int i = 1; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            float x = shape.MinX;
            int place = i - 1;
            for (; place >= 0 && shapes[place].MinX > x; place--)
                shapes[place + 1] = shapes[place];
            shapes[place + 1] = shape;
        }
    }

    private void FindContacts()
    {
        for (int i = 0; i < shapes.Count; i++)
        {
            var a = shapes[i];
            float end = a.MaxX;
            for (int k = i + 1; k < shapes.Count; k++)
            {
                var b = shapes[k];
                if (b.MinX > end)
                    break;
                if (a.ReactsTo(b) && a.Object != b.Object && a.Touches(b))
                    Note(a, b);
            }
        }
    }

    private void Note(ContactShape a, ContactShape b)
    {
        if (a.Number > b.Number)
            (a, b) = (b, a);
        if (contacts.TryGetValue((a.Number, b.Number), out var contact))
        {
            contact.Pass = pass;
            return;
        }
        contact = spare.TryPop(out var used) ? used : new Contact();
        contact.Begin(a, b, pass);
        contacts.Add((a.Number, b.Number), contact);
        fresh.Add(contact);
    }

    private void FindEnded()
    {
        int kept = 0;
        for (int i = 0; i < all.Count; i++)
        {
            var contact = all[i];
            if (contact.Pass == pass)
                all[kept++] = contact;
            else
            {
                over.Add(contact);
                contacts.Remove((contact.NumberA, contact.NumberB));
            }
        }
        all.RemoveRange(kept, all.Count - kept);
    }

    private void TellLeft()
    {
        foreach (var contact in over)
        {
            if (contact.IsTold && contact.IsThereA)
                Tell<IContactLeft>(contact.A, contact.B, static (listener, other) => listener.ContactLeft(other));
            if (contact.IsTold && contact.IsThereB)
                Tell<IContactLeft>(contact.B, contact.A, static (listener, other) => listener.ContactLeft(other));
            contact.End();
            spare.Push(contact);
        }
        over.Clear();
    }

    private void TellEntered()
    {
        // sort by id, not by position, so that the order is the same on every machine
        fresh.Sort(Contact.ByAge);
        all.AddRange(fresh);
        int count = fresh.Count;
        for (int i = 0; i < count; i++)
        {
            var contact = fresh[i];
            // an earlier handler may have disabled either shape
            if (!contact.IsThereA || !contact.IsThereB)
                continue;
            contact.IsTold = true;
            Tell<IContactEntered>(contact.A, contact.B, static (listener, other) => listener.ContactEntered(other));
            if (contact.IsThereB)
                Tell<IContactEntered>(contact.B, contact.A, static (listener, other) => listener.ContactEntered(other));
        }
        fresh.Clear();
    }

    private void TellStaying()
    {
        int count = all.Count;
        for (int i = 0; i < count; i++)
        {
            var contact = all[i];
            if (!contact.IsStayingWanted || !contact.IsThereA || !contact.IsThereB)
                continue;
            Tell<IContactStaying>(contact.A, contact.B, static (listener, other) => listener.ContactStaying(other));
            if (contact.IsThereA && contact.IsThereB)
                Tell<IContactStaying>(contact.B, contact.A, static (listener, other) => listener.ContactStaying(other));
        }
    }

    private static void Tell<T>(ContactShape shape, ContactShape other, Action<T, ContactShape> tell)
        where T : class
    {
        var components = shape.Object.Components;
        long number = shape.Number;
        // a listener may deactivate its object; the remaining listeners have then already cleaned up
        for (int i = 0; i < components.Count && shape.IsRunning && shape.Number == number; i++)
            if (components[i] is T listener && !components[i].IsGone)
                Guard.Run(listener, other, tell);
    }
}
