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
    private readonly List<Contact> active = new(512);
    private readonly List<Contact> entered = new(64);
    private readonly List<Contact> ended = new(64);
    private readonly Stack<Contact> pool = new();
    private int pass;

    internal void Add(ContactShape shape) => shapes.Add(shape);

    internal void Remove(ContactShape shape) => shapes.Remove(shape);

    internal void Step()
    {
        pass++;
        foreach (var shape in shapes)
            shape.SyncWithObject(isNewStep: true);
        SortByMinX();
        FindContacts();
        FindEnded();
        RaiseLeft();
        RaiseEntered();
        RaiseStaying();
    }

    private void SortByMinX()
    {
        for (int i = 1; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            float x = shape.MinX;
            int index = i - 1;
            for (; index >= 0 && shapes[index].MinX > x; index--)
                shapes[index + 1] = shapes[index];
            shapes[index + 1] = shape;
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
                if (a.ReactsTo(b) && a.Object != b.Object && a.Overlaps(b))
                    RecordContact(a, b);
            }
        }
    }

    private void RecordContact(ContactShape a, ContactShape b)
    {
        if (a.Id > b.Id)
            (a, b) = (b, a);
        if (contacts.TryGetValue((a.Id, b.Id), out var contact))
        {
            contact.LastPass = pass;
            return;
        }
        contact = pool.TryPop(out var pooled) ? pooled : new Contact();
        contact.Begin(a, b, pass);
        contacts.Add((a.Id, b.Id), contact);
        entered.Add(contact);
    }

    private void FindEnded()
    {
        int kept = 0;
        for (int i = 0; i < active.Count; i++)
        {
            var contact = active[i];
            if (contact.LastPass == pass)
                active[kept++] = contact;
            else
            {
                ended.Add(contact);
                contacts.Remove((contact.IdA, contact.IdB));
            }
        }
        active.RemoveRange(kept, active.Count - kept);
    }

    private void RaiseLeft()
    {
        foreach (var contact in ended)
        {
            if (contact.IsEnterRaised && contact.IsActiveA)
                Notify<IContactLeft>(contact.A, contact.B, static (listener, other) => listener.ContactLeft(other));
            if (contact.IsEnterRaised && contact.IsActiveB)
                Notify<IContactLeft>(contact.B, contact.A, static (listener, other) => listener.ContactLeft(other));
            contact.Clear();
            pool.Push(contact);
        }
        ended.Clear();
    }

    private void RaiseEntered()
    {
        // sort by id, not by position, so that the order is the same on every machine
        entered.Sort(Contact.ById);
        active.AddRange(entered);
        int count = entered.Count;
        for (int i = 0; i < count; i++)
        {
            var contact = entered[i];
            // an earlier handler may have disabled either shape
            if (!contact.IsActiveA || !contact.IsActiveB)
                continue;
            contact.IsEnterRaised = true;
            Notify<IContactEntered>(contact.A, contact.B, static (listener, other) => listener.ContactEntered(other));
            if (contact.IsActiveB)
                Notify<IContactEntered>(
                    contact.B,
                    contact.A,
                    static (listener, other) => listener.ContactEntered(other)
                );
        }
        entered.Clear();
    }

    private void RaiseStaying()
    {
        int count = active.Count;
        for (int i = 0; i < count; i++)
        {
            var contact = active[i];
            if (!contact.HasStayListener || !contact.IsActiveA || !contact.IsActiveB)
                continue;
            Notify<IContactStaying>(contact.A, contact.B, static (listener, other) => listener.ContactStaying(other));
            if (contact.IsActiveA && contact.IsActiveB)
                Notify<IContactStaying>(
                    contact.B,
                    contact.A,
                    static (listener, other) => listener.ContactStaying(other)
                );
        }
    }

    private static void Notify<T>(ContactShape shape, ContactShape other, Action<T, ContactShape> callback)
        where T : class
    {
        var components = shape.Object.Components;
        long id = shape.Id;
        // a listener may deactivate its object; the remaining listeners have then already cleaned up
        for (int i = 0; i < components.Count && shape.IsRunning && shape.Id == id; i++)
            if (components[i] is T listener && !components[i].IsDestroyed)
                SafeCall.Run(listener, other, callback);
    }
}
