namespace Marchwyn.UI;

/// <summary>Resizes the canvas in a web build; does nothing on a desktop.</summary>
public sealed class CanvasResizer : Component
{
    public int CanvasResizerRefresh()
    {
        Log.Info("CanvasResizerRefresh is only supported on WebGL.");
        return 0;
    }

    protected override void Created()
    {
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
        HandleOnSaveGameLoaded();
    }

    protected override void Destroyed() => SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;

    private void HandleOnSaveGameLoaded() => CanvasResizerRefresh();
}
