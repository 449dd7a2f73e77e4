namespace Marchwyn.SwarmLogic;

public sealed partial class Boid
{
    // pure red and green would kill faces and metal
    private static readonly Color StrongerTint = Color.Hex("#ff8b7d");
    private static readonly Color WeakerTint = Color.Hex("#8affbc");

    private Color armyColor = Color.White;

    /// <summary>Shows whose it is; how clearly it can be seen stays as it is.</summary>
    public void SetArmyColor(Color color)
    {
        if (armyColor == color || !BoidSpriteRenderer.Exists())
            return;
        armyColor = color;
        var tint = color == Color.Red ? StrongerTint : color == Color.Green ? WeakerTint : color;
        BoidSpriteRenderer.Color = tint.WithAlpha(BoidSpriteRenderer.Color.A);
    }

    private void TakeArmysColor()
    {
        if (parentSwarm.Exists() && parentSwarm.ParentGroup.Exists())
            SetArmyColor(parentSwarm.ParentGroup.GroupColor);
    }
}
