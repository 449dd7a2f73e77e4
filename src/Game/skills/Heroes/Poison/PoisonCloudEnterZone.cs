namespace Marchwyn.ActiveSkills;

/// <summary>Tells a poison cloud which swarms are in it.</summary>
public sealed class PoisonCloudEnterZone : Component, IContactEntered, IContactLeft
{
    public PoisonCloudZone PoisonCloudScript { get; set; }

    public void ContactEntered(ContactShape other) => PoisonCloudScript.OnColiderEnteredPoisonZone(other);

    public void ContactLeft(ContactShape other) => PoisonCloudScript.OnColiderLeftPoisonZone(other);
}
