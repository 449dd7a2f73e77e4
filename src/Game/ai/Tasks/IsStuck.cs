namespace Marchwyn.AI;

/// <summary>Whether the army has hardly got on for a while, although it was asked all the time.</summary>
public sealed class IsStuck : ArmyCondition
{
    private const float Break = 0.5f;

    private Vector3 notedPlace;
    private float notedTime,
        askedTime;

    public float Seconds { get; set; } = 0.8f;

    /// <summary>Who gets farther than this isn't stuck.</summary>
    public float Distance { get; set; } = 3;

    protected override bool Holds(SwarmGroupController army)
    {
        var place = army.GetGroupCenter();
        bool isNew = Time.Now - askedTime > Break || Vector3.Distance(place, notedPlace) > Distance;
        askedTime = Time.Now;
        if (!isNew && Time.Now - notedTime < Seconds)
            return false;
        (notedPlace, notedTime) = (place, Time.Now);
        return !isNew;
    }
}
