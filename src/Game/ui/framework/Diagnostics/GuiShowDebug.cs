namespace Marchwyn.UI;

/// <summary>Shows tools to those who build the game.</summary>
public sealed class GuiShowDebug : Component
{
    public SceneObject DebugPanel { get; set; }

    protected override void Enabled() => DebugPanel.SetActive(AnalyticsController.Instance.IsTestDevice());
}
