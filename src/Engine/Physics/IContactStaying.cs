namespace Marchwyn.Engine.Physics;

/// <summary>Told each fixed step while a shape of its object touches another one.</summary>
public interface IContactStaying
{
    void ContactStaying(ContactShape other);
}
