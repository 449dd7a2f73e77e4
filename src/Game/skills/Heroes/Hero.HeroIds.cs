namespace Marchwyn.ActiveSkills;

public sealed partial class Hero
{
    /// <summary>The member names are part of the heroes' localisation keys.</summary>
    public enum HeroIds
    {
        None = -1,
        Vikings_Nurgrim = 100,
        Vikings_Mjoelnar = 101,
        Vikings_Bjoern = 102,
        Vikings_Voodoo = 103,
        Vikings_Teleporter = 104,
        Vikings_TerrorGoat = 105,
    }
}
