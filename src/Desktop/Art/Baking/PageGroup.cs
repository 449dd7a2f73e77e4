namespace Marchwyn.Desktop.Art.Baking;

/// <summary>What is drawn among each other shares pages, so that a crowd or a panel takes one call.</summary>
internal enum PageGroup
{
    Interface,
    Battlefield,
    Ground,
}
