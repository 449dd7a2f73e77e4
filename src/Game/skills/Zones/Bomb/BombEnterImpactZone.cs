namespace Marchwyn.ActiveSkills;

/// <summary>Tells a bomb which swarms and other bombs are in its blast area.</summary>
public sealed class BombEnterImpactZone : Component, IContactEntered, IContactLeft
{
    public BombImpactZone BombScript { get; set; }

    public void ContactEntered(ContactShape other) => BombScript.EnterBlastArea(other);

    public void ContactLeft(ContactShape other) => BombScript.LeaveBlastArea(other);
}
