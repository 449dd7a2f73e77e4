namespace Marchwyn.UI;

/// <summary>Shows the debug panel on test devices.</summary>
public sealed class GuiShowDebug : Component
{
    public SceneObject DebugPanel { get; set; }

    protected override void Enabled() => DebugPanel.SetActive(AnalyticsController.Instance.IsTestDevice());
}
