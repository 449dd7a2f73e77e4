/*
 * Finds which shapes of different objects overlap and tells their components when a contact
 * begins, lasts or ends. Step drives it all: it refreshes the bounds, sorts them, stamps each
 * overlapping pair with the current pass and then raises the events. A pair in active without the
 * current stamp has ended. New and ended contacts wait in lists of their own until their event is
 * raised, and ended ones then go to the pool for reuse. From the refresh until the pairs are
 * found, shapes and bounds must match index for index.
 */
namespace Marchwyn.Engine.Physics;

using System.Runtime.InteropServices;
using Marchwyn.Engine.Objects;

/// <summary>
/// Holds all shapes and detects their contacts by sweep and prune along x. The order hardly changes between fixed
/// steps, so the insertion sort is nearly free.
/// </summary>
public sealed partial class ContactSpace
{
    private readonly List<ContactShape> shapes = new(512);

    /// <summary>The shapes' bounds in the current step, in the same order.</summary>
    private readonly List<ContactBounds> bounds = new(512);
    /// <summary>
    /// Keyed by the two shape ids, the lower first, so that a pair has one entry whichever shape
    /// the sweep meets first.
    /// </summary>
    private readonly Dictionary<(long, long), Contact> contacts = new(512);
    private readonly List<Contact> active = new(512);
    private readonly List<Contact> entered = new(64);
    private readonly List<Contact> ended = new(64);
    private readonly Stack<Contact> pool = new();
    private int pass;

    internal void Add(ContactShape shape) => shapes.Add(shape);

    /// <summary>
    /// The shape's contacts are left alone here; the next Step no longer finds them and so ends
    /// them.
    /// </summary>
    internal void Remove(ContactShape shape) => shapes.Remove(shape);

    internal void Step()
    {
        pass++;
        bounds.Clear();
        foreach (var shape in shapes)
        {
            shape.SyncWithObject(isNewStep: true);
            bounds.Add(shape.StepBounds);
        }
        SortByMinX(CollectionsMarshal.AsSpan(bounds));
        FindContacts(CollectionsMarshal.AsSpan(bounds));
        // Looks through active before RaiseEntered adds the new contacts to it. Staying is raised
        // last, so a new contact can get its first staying call in the step in which it was
        // entered.
        FindEnded();
        RaiseLeft();
        RaiseEntered();
        RaiseStaying();
    }

    private void SortByMinX(Span<ContactBounds> boxes)
    {
        // Bounds and shapes swap together, because FindContacts reads both by the same index. With
        // left edges 1, 4, 3, the 3 swaps once with the 4 and stops at the 1.
        for (int i = 1; i < boxes.Length; i++)
        for (int k = i; k > 0 && boxes[k - 1].Min.X > boxes[k].Min.X; k--)
        {
            (boxes[k - 1], boxes[k]) = (boxes[k], boxes[k - 1]);
            (shapes[k - 1], shapes[k]) = (shapes[k], shapes[k - 1]);
        }
    }

    private void FindContacts(ReadOnlySpan<ContactBounds> boxes)
    {
        for (int i = 0; i < boxes.Length; i++)
        {
            var box = boxes[i];
            // The sorted left edges let the loop stop early: for a box from 0 to 5, boxes that
            // start at 3 and 5 are tested, and one at 6 ends the loop, since those after it start
            // no further left.
            for (int k = i + 1; k < boxes.Length && boxes[k].Min.X <= box.Max.X; k++)
                if (box.MayTouch(boxes[k]) && shapes[i].Object != shapes[k].Object && shapes[i].Overlaps(shapes[k]))
                    RecordContact(shapes[i], shapes[k]);
        }
    }

    private void RecordContact(ContactShape a, ContactShape b)
    {
        if (a.Id > b.Id)
            (a, b) = (b, a);
        if (contacts.TryGetValue((a.Id, b.Id), out var contact))
        {
            // A known pair only gets the new stamp, which keeps FindEnded from dropping it.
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
        // Compacts active in place and in order: if B of A, B, C has ended, C moves to index 1,
        // kept is 2 and the last entry is cut off.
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
            // A contact that RaiseEntered skipped ends without a call.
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
            // Asked again, because the first shape's listeners may have disabled the second.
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
        // Compared before each listener, so that the loop also stops when the shape's id changes
        // during a call.
        long id = shape.Id;
        // a listener may deactivate its object; the remaining listeners have then already cleaned up
        for (int i = 0; i < components.Count && shape.IsRunning && shape.Id == id; i++)
            if (components[i] is T listener && !components[i].IsDestroyed)
                SafeCall.Run(listener, other, callback);
    }
}
