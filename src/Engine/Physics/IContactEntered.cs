namespace Marchwyn.Engine.Physics;

/// <summary>Told when a shape of its object begins to touch another one.</summary>
public interface IContactEntered
{
    void ContactEntered(ContactShape other);
}
