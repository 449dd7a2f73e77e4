namespace Marchwyn.Engine.Data;

/// <summary>
/// A point of a <see cref="Curve"/>, with incoming and outgoing slopes. An infinite slope holds the value until the
/// next point.
/// </summary>
public record struct CurvePoint(float Time, float Value, float InSlope = 0, float OutSlope = 0);
