namespace Marchwyn.UI;

/// <summary>Gives its object an off-screen indicator while enabled.</summary>
public sealed class IndicatorPositionReporter : Component
{
    public SwarmIndicatorController.IndicatorType IndiciatorType { get; set; }
}
