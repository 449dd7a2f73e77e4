namespace Marchwyn.AI;

/// <summary>Whether the army has hardly got on for a while: something holds it that it doesn't get around.</summary>
public sealed class IsStuck : ArmyCondition
{
    private Vector3 notedPlace;
    private float notedTime;

    public float Seconds { get; set; } = 0.8f;

    /// <summary>Who gets farther than this isn't stuck.</summary>
    public float Distance { get; set; } = 3;

    protected override bool Holds(SwarmGroupController army)
    {
        var place = army.GetGroupCenter();
        float passed = Time.Now - notedTime;
        if (Vector3.DistanceSquared(place, notedPlace) < Distance * Distance && passed < Seconds)
            return false;
        bool isStuck = Vector3.DistanceSquared(place, notedPlace) < Distance * Distance;
        (notedPlace, notedTime) = (place, Time.Now);
        return isStuck;
    }
}
