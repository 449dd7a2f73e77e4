namespace Marchwyn.SwarmLogic;

public sealed partial class Boid
{
    private Color armyColor = Color.White;

    /// <summary>Shows whose it is; how clearly it can be seen stays as it is.</summary>
    public void SetArmyColor(Color color)
    {
        if (armyColor == color || !BoidSpriteRenderer.Exists())
            return;
        armyColor = color;
        BoidSpriteRenderer.Color = ArmyColors.OnUnits(color).WithAlpha(BoidSpriteRenderer.Color.A);
    }

    private void TakeArmysColor()
    {
        if (parentSwarm.Exists() && parentSwarm.ParentGroup.Exists())
            SetArmyColor(parentSwarm.ParentGroup.GroupColor);
    }
}
