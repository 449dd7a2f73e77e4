namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private int updatePositionIn;

    /// <summary>A step of everybody who is drawn. The hero walks ahead.</summary>
    private void MoveBoids()
    {
        if (!ParentGroup.Exists())
            return;
        float radius = SwarmCenter.GetSwarmRadius();
        var color = ParentGroup.GroupColor;
        foreach (var boid in completeBoidList)
        {
            if (!boid.Exists())
                continue;
            var place = boid.CurrentBoidType == Boid.BoidType.Hero
                ? (SafeNormalize(SwarmDirection) * radius) with { Y = HighPlace }
                : Vector3.Zero;
            boid.Move(currentPosition, place, radius);
            boid.SetArmyColor(color);
        }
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
