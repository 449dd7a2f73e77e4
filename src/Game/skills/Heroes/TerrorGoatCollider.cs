/*
 * Links an object to a TerrorGoat, so that code finding this component can reach the goat.
 */
namespace Marchwyn.ActiveSkills;

public sealed class TerrorGoatCollider : Component
{
    public TerrorGoat CurrentTerrorGoat { get; set; }
}
