namespace Marchwyn.UI;

/// <summary>While it is enabled, a pointer at the border of the screen leads to its object.</summary>
public sealed class IndicatorPositionReporter : Component
{
    public SwarmIndicatorController.IndicatorType IndiciatorType { get; set; }
}
