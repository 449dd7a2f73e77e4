namespace Marchwyn.Engine.UI.Layout;

/// <summary>Lays out children from left to right.</summary>
public sealed class Row() : LinearLayout(isRow: true);
