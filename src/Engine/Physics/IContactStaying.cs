namespace Marchwyn.Engine.Physics;

/// <summary>Notified each fixed step while a shape on its object overlaps another.</summary>
public interface IContactStaying
{
    void ContactStaying(ContactShape other);
}
