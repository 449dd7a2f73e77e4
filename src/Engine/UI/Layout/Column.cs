namespace Marchwyn.Engine.UI.Layout;

/// <summary>Lays out children from top to bottom.</summary>
public sealed class Column() : LinearLayout(isRow: false);
