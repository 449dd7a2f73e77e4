namespace Marchwyn.Engine.Physics;

/// <summary>Notified when a shape on its object starts to overlap another.</summary>
public interface IContactEntered
{
    void ContactEntered(ContactShape other);
}
