namespace Marchwyn.Desktop.Art.Baking;

/// <summary>Images that are drawn together share pages, so that an army or a panel takes one draw call.</summary>
internal enum PageGroup
{
    Interface,

    /// <summary>
    /// Props, effects and soldiers. Hundreds of them are drawn in mixed order, so a second page would cost a draw call
    /// for almost each.
    /// </summary>
    World,

    /// <summary>The many large frames of heroes and beasts, of which a screen shows only a few.</summary>
    LargeUnits,
    Ground,
}
