namespace Marchwyn.Desktop.Art.Baking;

/// <summary>Images that are drawn together share pages, so that an army or a panel takes one draw call.</summary>
internal enum PageGroup
{
    Interface,
    World,
    Ground,
}
