namespace Marchwyn.Engine.Physics;

using Marchwyn.Engine.Objects;

/// <summary>Reports the contacts that a shape enters to its parent, so that the shape can have its own pose.</summary>
public sealed class ContactForwarder : Component, IContactEntered
{
    public void ContactEntered(ContactShape other) => Object.Parent?.Get<IContactEntered>()?.ContactEntered(other);
}
