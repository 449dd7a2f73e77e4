namespace Marchwyn.Engine.Physics;

/// <summary>Told when a contact ends; the partner may be gone by then.</summary>
public interface IContactLeft
{
    void ContactLeft(ContactShape other);
}
