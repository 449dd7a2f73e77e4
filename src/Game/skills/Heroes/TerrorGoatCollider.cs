namespace Marchwyn.ActiveSkills;

public sealed partial class TerrorGoatCollider : Component
{
    public TerrorGoat CurrentTerrorGoat { get; set; }
}
