namespace Marchwyn.Engine.UI.Layout;

/// <summary>Children from left to right.</summary>
public sealed class Row() : Line(isRow: true);
