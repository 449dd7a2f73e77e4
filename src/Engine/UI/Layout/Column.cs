namespace Marchwyn.Engine.UI.Layout;

/// <summary>Children from top to bottom.</summary>
public sealed class Column() : Line(isRow: false);
