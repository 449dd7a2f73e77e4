namespace Marchwyn.AI;

/// <summary>One side of the arena; notifies an army whose edge touches it.</summary>
public sealed class AiBorderCollision : Component, IContactEntered
{
    private Vector3 borderNormal;

    /// <summary>Sets the inward normal from the side's name.</summary>
    public void AssignBorderNormal(string tagged) =>
        borderNormal = tagged switch
        {
            "BorderLeft" => Vector3.UnitX,
            "BorderRight" => -Vector3.UnitX,
            "BorderTop" => -Vector3.UnitZ,
            "BorderBottom" => Vector3.UnitZ,
            _ => Vector3.Zero,
        };

    public void ContactEntered(ContactShape other)
    {
        if (other.Get<WholeSwarmCollider>()?.CurrentSwarmController.ParentGroup is { } army && army.Exists())
            army.HandleBorderCollision(borderNormal);
    }

    protected override void Created() => AssignBorderNormal(Object.Tag.Length > 0 ? Object.Tag : Object.Name);
}
