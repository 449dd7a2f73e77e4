namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    /// <summary>How far around him the soldiers leave their hero room while he keeps his place; who pushes through gets none.</summary>
    private const float RoomOfHero = 2.6f;
    private const float KeepsPlace = 0.1f;
    private const float StepAside = 0.1f;

    private int updatePositionIn;
    private Vector2 placeOfHero;
    private float roomOfHero;

    /// <summary>A step of everybody who is drawn. The hero walks ahead.</summary>
    private void MoveBoids()
    {
        if (!ParentGroup.Exists())
            return;
        float radius = SwarmCenter.GetSwarmRadius();
        var color = ParentGroup.GroupColor;
        float room = 0;
        foreach (var boid in completeBoidList)
        {
            if (!boid.Exists())
                continue;
            bool isHero = boid.CurrentBoidType == Boid.BoidType.Hero;
            boid.Move(
                currentPosition,
                isHero ? (SwarmDirection.NormalizedOrZero() * radius) with { Y = HighPlace } : Vector3.Zero
            );
            boid.SetArmyColor(color);
            if (!isHero)
                continue;
            room = Vector2.Distance(boid.Stand, placeOfHero) < KeepsPlace ? RoomOfHero : 0;
            placeOfHero = boid.Stand;
        }
        roomOfHero += (room - roomOfHero) * StepAside;
    }

    /// <summary>Nobody walks on his hero's feet: where a soldier of this place stands, beside him.</summary>
    public Vector2 MakeWay(Vector2 place)
    {
        var way = place - placeOfHero;
        float distance = way.Length();
        return distance == 0 || distance >= 2 * roomOfHero ? place : placeOfHero + way * (roomOfHero / distance + 0.5f);
    }

    /// <summary>Unseen swarms take their places one army after another, each every few steps.</summary>
    private void PlaceHidden()
    {
        if (!SwarmsController.Instance.Exists())
            return;
        var armies = SwarmsController.Instance.GetAllSwarmGroups();
        if (updatePositionIn < armies.Count && armies[updatePositionIn] == ParentGroup)
            Object.Position = currentPosition;
        updatePositionIn = (updatePositionIn < 1 ? armies.Count : updatePositionIn) - 1;
    }
}
