namespace Marchwyn.Engine.Physics;

/// <summary>Notified when a contact ends; the other shape may already be destroyed.</summary>
public interface IContactLeft
{
    void ContactLeft(ContactShape other);
}
