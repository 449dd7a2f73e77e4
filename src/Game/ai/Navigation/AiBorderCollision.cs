namespace Marchwyn.AI;

/// <summary>One side of the island: tells armies when their rim touches it.</summary>
public sealed class AiBorderCollision : Component, IContactEntered
{
    private Vector3 borderNormal;

    /// <summary>The direction inwards, from the side's name.</summary>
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
