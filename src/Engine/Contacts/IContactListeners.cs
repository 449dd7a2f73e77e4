namespace Marchwyn.Engine;

/// <summary>Told when a shape of its object begins to touch another one.</summary>
public interface IContactEntered
{
    void ContactEntered(ContactShape other);
}

/// <summary>Told each fixed step while a shape of its object touches another one.</summary>
public interface IContactStaying
{
    void ContactStaying(ContactShape other);
}

/// <summary>Told when a contact ends; the partner may be gone by then.</summary>
public interface IContactLeft
{
    void ContactLeft(ContactShape other);
}
